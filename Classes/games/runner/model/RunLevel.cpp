#include "games/runner/model/RunLevel.h"

#include <rapidjson/document.h>

#include <algorithm>
#include <string>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "made/names/runner.h"
#include "shell/Names.h"

using namespace engine;
using Json = rapidjson::Value;

namespace {

constexpr float farthest = 100'000;

/// A group of a level's file. Each of its entries is a place, and for some groups a length and a direction.
struct Group {
    const char* name;
    RunKind kind;
    float width, height; // of the body
    float x, y;          // its middle, from the place
    bool round = false;
};
constexpr Group groups[] = {
    {"Boxes", RunKind::box, 95, 96, 0, 0},
    {"Barrels", RunKind::cask, 88, 100, 0, 0},
    {"TreeStumps", RunKind::stump, 48, 62, 0, 0},
    {"StaticStones", RunKind::stone, 52, 78, 0, 0},
    {"RollingStones", RunKind::rolling, 90, 90, 0, 0, true},
    {"Fishes", RunKind::fish, 90, 90, 0, 50, true},
    {"Snakes", RunKind::snake, 150, 56, 0, 28},
    {"Women", RunKind::lady, 90, 86, 0, 43},
    {"Dinos", RunKind::dinosaur, 140, 80, 0, 40},
    {"Mushrooms", RunKind::mushroom, 150, 50, 0, 41},
    {"WaterColumns", RunKind::fountain, 80, 100, 0, 41},
    {"Turtles", RunKind::turtle, 130, 45, 0, 0},
    {"Pendulums", RunKind::bell, 42, 84, 0, 0},
    {"Bananas", RunKind::banana, 50, 50, 0, 0},
    {"5Bananas", RunKind::bunch, 50, 50, 0, 0},
    {"Shields", RunKind::shield, 90, 90, 0, 0},
    {"Magnets", RunKind::magnet, 90, 90, 0, 0},
    {"Rides", RunKind::bird, 100, 80, 0, 0},
};

class Builder {
public:
    explicit Builder(std::vector<RunThing>& takes) : things(takes) {}

    void add(const Group& group, float x, float y, float length, bool right) {
        RunThing thing;
        thing.kind = group.kind;
        thing.round = group.round;
        thing.range = length > 0 ? length : 300;
        thing.direction = right ? 1 : -1;
        place(thing, x + group.x, y + group.y, group.width, group.height);
        if (group.kind == RunKind::bunch) scatter(RunThing(things.back()));
    }

    // ---- What has no length of its own. Their place is the upper left corner
    void ground(float x, float y, float end) { strip(RunKind::ground, x, y, end - x, 115); }
    void cloud(float x, float y, float steps) { strip(RunKind::cloud, x + 8, y, 192 * steps + 99, 43); }
    void mud(float x, float y, float size) { strip(RunKind::mud, x + 8, y, 130 * size + 212, 43); }
    void bridge(float x, float y, float planks) {
        constexpr float apart = 48;
        for (int i = 0; i < int(planks); i++) strip(RunKind::plank, x - 1 + apart * float(i), y - 3, apart + 2, 31);
    }

private:
    void strip(RunKind kind, float left, float top, float width, float height) {
        RunThing thing;
        thing.kind = kind;
        if (width > 0) place(thing, left + width / 2, top - height / 2, width, height);
    }
    void place(RunThing thing, float x, float y, float width, float height) {
        thing.x = x;
        thing.y = y;
        thing.halfWidth = width / 2;
        thing.halfHeight = height / 2;
        thing.left = x - width / 2;
        thing.home = thing.kind == RunKind::fish ? y : x;
        things.push_back(thing);
    }
    /// Its bananas fly off ahead when it is touched.
    void scatter(const RunThing& bunch) {
        for (int i = 1; i <= 5; i++) {
            RunThing banana = bunch;
            banana.kind = RunKind::loose;
            place(banana, bunch.x + 105 * float(i), bunch.y - 30 * float(i), 50, 50);
            things.back().home = bunch.x;
        }
    }
    std::vector<RunThing>& things;
};

/// Place, length and direction of an entry; zeros for what isn't there.
std::array<float, 4> numbers(const Json& entry) {
    std::array<float, 4> all{};
    if (!entry.IsArray()) return all;
    for (rapidjson::SizeType i = 0; i < std::min(entry.Size(), 4u); i++)
        if (entry[i].IsNumber()) all[i] = float(std::clamp<double>(entry[i].GetDouble(), -farthest, farthest));
    return all;
}

template <class Take>
void each(const Json& file, const char* group, Take take) {
    const auto found = file.FindMember(group);
    if (found == file.MemberEnd() || !found->value.IsArray()) return;
    for (const Json& entry : found->value.GetArray()) take(numbers(entry));
}

} // namespace

int RunLevel::bananas() const {
    return int(std::ranges::count_if(
        things, [](const RunThing& thing) { return thing.kind == RunKind::banana || thing.kind == RunKind::loose; }));
}

RunLevel RunLevel::read(int number) {
    const std::string name = series(res::run_level, number);
    const auto text = files::read(name);
    if (!text) log("%s is missing", name.c_str());
    return parse(text ? *text : std::string());
}

RunLevel RunLevel::parse(std::string_view text) {
    RunLevel level;
    Builder builder(level.things);
    rapidjson::Document file;
    file.Parse(text.data(), text.size());
    if (file.HasParseError() || !file.IsObject()) {
        log("a runner's level is damaged");
        file.SetObject();
    }
    each(file, "Flag", [&](const auto& at) { level.goal = at[0]; });
    if (level.goal < 1) level.goal = 3000;
    each(file, "Grounds", [&](const auto& at) { builder.ground(at[0], at[1], at[2]); });
    each(file, "SkyGrounds", [&](const auto& at) { builder.cloud(at[0], at[1], at[2]); });
    each(file, "Slippys", [&](const auto& at) { builder.mud(at[0], at[1], at[2]); });
    each(file, "DropBridges", [&](const auto& at) { builder.bridge(at[0], at[1], std::min(at[2], 200.f)); });
    for (const Group& group : groups)
        each(file, group.name, [&](const auto& at) { builder.add(group, at[0], at[1], at[2], at[3] > 0); });
    if (std::ranges::none_of(level.things, [](const RunThing& thing) { return thing.kind == RunKind::ground; }))
        builder.ground(-960, floor, level.goal + 1440);
    std::ranges::stable_sort(level.things, {}, &RunThing::left);
    return level;
}
