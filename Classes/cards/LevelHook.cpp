// tests/drive: any level, and levels of the script's own.
#include <fstream>
#include <sstream>

#include "Young/DriverHooks.h"
#include "cards/LevelData.h"
#include "cards/LevelKey.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "shell/Parts.h"

namespace {

const DriverHook level(
    "level", "N [FILE]", "goes to level N; or takes this JSON text as level N, for players who reach it",
    [](const DriverHook::Words& words) {
        const int number = std::atoi(words[0].c_str());
        if (number < 1) throw std::runtime_error("levels are counted from 1");
        if (words.size() == 1) {
            if (!engine::Stage::get().scene()) return std::string(); // the script's own process plays no game
            LevelData::setTwostory(number);
            engine::Stage::get().replace(parts().levelScene());
            return std::string();
        }
        std::stringstream json;
        json << std::ifstream(words[1]).rdbuf();
        if (!LevelData::parse(json.str(), words[1])) throw std::runtime_error(words[1] + " holds no level");
        engine::files::replace(LevelData::fileName(number), scrambled(json.str()));
        return std::string();
    },
    DriverHook::always);

} // namespace
