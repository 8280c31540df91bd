#include "engine/graphics/Particles.h"

#include <random>

#include "Offscreen.h"

using namespace engine;

struct ParticlesTest : Offscreen {
    std::shared_ptr<Particles> effect(std::string_view description) {
        draw("bit.png", 16, 16, [](int, int) { return Rgba{255, 255, 255, 255}; });
        const std::string file = std::to_string(++effects) + ".json";
        write(file, description);
        auto made = create<Particles>(file);
        scene->add(made);
        return made;
    }
    int effects = 0;
    static void play(Seconds seconds) {
        for (int i = 0; i < int(std::lround(seconds * 60)); i++) Stage::get().frame(1 / 60.f);
    }
};

TEST_F(ParticlesTest, ABurstFliesEndsAndGoes) {
    const auto sparks = effect(R"({"pictures": "bit.png", "burst": 20, "life": [0.2, 0.4], "speed": 100})");
    sparks->removeWhenOver();
    play(0.1f);
    EXPECT_EQ(sparks->alive(), 20);
    play(0.2f);
    EXPECT_GT(sparks->alive(), 0);
    EXPECT_LT(sparks->alive(), 20);
    play(0.2f);
    EXPECT_EQ(sparks->parent(), nullptr);
}

TEST_F(ParticlesTest, ATrailStaysBehindAMovingEmitterAndItsParents) {
    const auto holder = create<Node>();
    const auto trail = effect(R"({"pictures": "bit.png", "perSecond": 60, "lasts": 1, "life": 3, "fadeOut": 0})");
    trail->changeParent(*holder, 0);
    holder->setScale(2);
    scene->add(holder);
    trail->setPosition(50, 50);
    play(0.02f);
    holder->setPosition(600, 0);
    Stage::get().frame(0.1f); // six are born on the way
    holder->setPosition(0, 400);
    paint();
    for (const int x : {200, 300, 400, 500, 600, 700}) EXPECT_EQ(at(x, 100)[0], 255) << x;
    EXPECT_EQ(at(106, 100)[0], 255); // twice as large as its picture
    EXPECT_EQ(at(250, 100)[0], 0);
    play(1);
    EXPECT_EQ(trail->alive(), 60);
    EXPECT_FALSE(trail->over());
    trail->restart();
    play(0.5f);
    EXPECT_NEAR(trail->alive(), 90, 1);
}

TEST_F(ParticlesTest, DamagedDescriptions) {
    const std::string good =
        R"({"pictures": ["bit.png"], "colours": "#ffd057", "burst": 9, "perSecond": 50, "lasts": 1.5, "life": [0.1, 1],)"
        R"("area": [10, 20], "speed": 50, "pull": [0, -9], "tumble": 1, "glow": true})";
    EXPECT_EQ(effect(good)->over(), false);
    for (const char* bad : {"", "[]", R"({"speed": "fast"})", R"({"colours": []})", R"({"sped": 1})"}) {
        logged.clear();
        EXPECT_TRUE(effect(bad)->over()) << bad;
        EXPECT_THAT(logged, testing::HasSubstr(".json: ")) << bad;
    }
    std::mt19937 chance(5);
    for (int i = 0; i < 200; i++) {
        std::string text = good;
        for (int n = 0; n < 3; n++) text[chance() % text.size()] = "0123456789-eE.,:\"[]{}"[chance() % 21];
        const auto damaged = effect(text);
        play(0.1f);
        painter->frame(width, height);
        damaged->remove();
    }
}

/// What resources/particles offers to begin with, to be looked at.
TEST_F(ParticlesTest, TheExamplesShow) {
    files::setRoot(std::filesystem::current_path() / "build/resources");
    ASSERT_TRUE(pictures::addSheets("quillmoor_ski_russian.plist"));
    const auto sky = create<Sprite>("advice/passport6.jpg");
    sky->setPosition(640, 360);
    scene->add(sky);
    const auto sparks = create<Particles>("particles/sparkles.json"),
               petals = create<Particles>("particles/petals.json"), comet = create<Particles>("particles/comet.json");
    for (const auto& one : {sparks, petals, comet}) scene->add(one);
    petals->setPosition(640, 740);
    comet->setPosition(100, 200);
    comet->run(jumpTo(1, {700, 200}, 300));
    play(6);
    comet->setPosition(100, 200);
    comet->run(jumpTo(1, {700, 200}, 300));
    sparks->setPosition(1000, 400);
    play(0.4f);
    sparks->restart();
    play(0.3f);
    paint();
    EXPECT_EQ(logged, "");
    EXPECT_GT(painter->count(), 80);
}
