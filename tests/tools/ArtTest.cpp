// The pictures that the tools made of resources/art, as the game reads them.
#include <gtest/gtest.h>
#include <rapidjson/document.h>

#include "engine/files/Files.h"
#include "engine/graphics/Pictures.h"

using namespace engine;

TEST(ArtTest, EveryPictureShowsSomething) {
    files::setRoot("build/resources");
    const char* description = "quillmoor_ski_russian.plist";
    ASSERT_TRUE(pictures::addSheets(description));
    rapidjson::Document list;
    list.Parse(files::read(description)->c_str());
    int seen = 0;
    for (const auto& sheet : list["sheets"].GetArray()) {
        for (const auto& [name, place] : sheet["pictures"].GetObject()) {
            const auto picture = pictures::find(name.GetString());
            ASSERT_FALSE(picture->missing) << picture->name;
            bool shows = false;
            for (float y = 1; y < picture->size.height && !shows; y += 2) {
                for (float x = 1; x < picture->size.width && !shows; x += 2)
                    shows = pictures::alphaAt(*picture, {x, y}) > 40;
            }
            EXPECT_TRUE(shows) << picture->name;
            seen++;
        }
        pictures::tidy();
    }
    EXPECT_GT(seen, 400);
    files::setRoot({});
}
