// tests/drive: a level of the script's own.
#include <fstream>
#include <sstream>

#include "Young/DriverHooks.h"
#include "cards/LevelData.h"
#include "cards/LevelKey.h"
#include "engine/files/Files.h"

namespace {

const DriverHook level(
    "level", "N FILE", "takes this JSON text as level N; a player who has reached it begins in it",
    [](const DriverHook::Words& words) {
        const int number = std::atoi(words[0].c_str());
        if (number < 1) throw std::runtime_error("levels are counted from 1");
        std::stringstream json;
        json << std::ifstream(words[1]).rdbuf();
        if (!LevelData::parse(json.str(), words[1])) throw std::runtime_error(words[1] + " holds no level");
        engine::files::replace(LevelData::fileName(number), scrambled(json.str()));
        return std::string();
    },
    DriverHook::always);

} // namespace
