#include "engine/graphics/Particles.h"

#include <rapidjson/document.h>

#include <map>
#include <numbers>
#include <random>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"

namespace engine {

namespace {

constexpr float circle = 2 * std::numbers::pi_v<float>;
constexpr size_t mostAlive = 2000; // more would be a slip in a file, not an effect

/// Particles have chances of their own: what they look like changes nothing in the game.
float between(float from, float to) {
    static std::minstd_rand chance;
    return from + (to - from) * float(chance() % 10001) / 10000;
}

struct Range {
    float from = 0, to = 0;
    float any() const { return from == to ? from : between(from, to); }
};

template <class T>
const T& anyOf(const std::vector<T>& list) {
    return list[size_t(between(0, float(list.size()) - 0.01f))];
}

} // namespace

struct Particles::Recipe {
    std::vector<PicturePtr> pictures;
    std::vector<Colour> colours{white};
    float burst = 0, perSecond = 0, lasts = Action::endless;
    float sizeAtEnd = 1, slows = 0, tumble = 0, fadeIn = 0, fadeOut = 0.3f;
    Range life{1, 1}, direction{0, 360}, speed, size{1, 1}, turn, spin, sway;
    Range area, pull; // sideways and upright
    bool glow = false, attached = false;
};

namespace {

using Recipe = Particles::Recipe;
using Json = rapidjson::Value;

bool read(const Json& json, float& number) {
    if (!json.IsNumber() || !(std::abs(json.GetDouble()) <= 10000)) return false;
    number = json.GetFloat();
    return true;
}

/// One number, or the least and the most.
bool read(const Json& json, Range& range) {
    if (json.IsNumber()) return read(json, range.from) && read(json, range.to);
    return json.IsArray() && json.Size() == 2 && read(json[0], range.from) && read(json[1], range.to);
}

bool read(const Json& json, bool& yes) {
    if (json.IsBool()) yes = json.GetBool();
    return json.IsBool();
}

bool read(const Json& json, PicturePtr& picture) {
    if (json.IsString()) picture = pictures::find(json.GetString());
    return json.IsString();
}

bool read(const Json& json, Colour& colour) { // "#ffd057"
    if (!json.IsString() || json.GetStringLength() != 7) return false;
    colour = Colour::hex(uint32_t(std::strtoul(json.GetString() + 1, nullptr, 16)));
    return true;
}

/// One thing, or a list of them.
template <class T>
bool read(const Json& json, std::vector<T>& list) {
    list.clear();
    if (!json.IsArray()) return read(json, list.emplace_back());
    for (const auto& one : json.GetArray()) {
        if (!read(one, list.emplace_back())) return false;
    }
    return !list.empty();
}

/// Reads one line of a recipe; false when it makes no sense.
bool read(std::string_view key, const Json& json, Recipe& r) {
    const auto numbers = {std::pair{"burst", &r.burst}, {"perSecond", &r.perSecond}, {"lasts", &r.lasts},
                          {"sizeAtEnd", &r.sizeAtEnd},  {"slows", &r.slows},         {"tumble", &r.tumble},
                          {"fadeIn", &r.fadeIn},        {"fadeOut", &r.fadeOut}};
    const auto ranges = {std::pair{"life", &r.life}, {"direction", &r.direction}, {"speed", &r.speed},
                         {"size", &r.size},          {"turn", &r.turn},           {"spin", &r.spin},
                         {"sway", &r.sway},          {"area", &r.area},           {"pull", &r.pull}};
    for (const auto& [name, number] : numbers) {
        if (key == name) return read(json, *number);
    }
    for (const auto& [name, range] : ranges) {
        if (key == name) return read(json, *range);
    }
    if (key == "pictures") return read(json, r.pictures);
    if (key == "colours") return read(json, r.colours);
    if (key == "glow") return read(json, r.glow);
    if (key == "attached") return read(json, r.attached);
    return false;
}

std::shared_ptr<const Recipe> readRecipe(const std::string& file) {
    auto recipe = std::make_shared<Recipe>();
    const auto data = files::read(file);
    rapidjson::Document json;
    if (data) json.Parse<rapidjson::kParseIterativeFlag>(data->data(), data->size());
    if (!data || json.HasParseError() || !json.IsObject()) {
        log("%s: %s", file.c_str(), data ? "not the description of an effect" : "no such effect");
        return std::make_shared<Recipe>();
    }
    for (const auto& [key, value] : json.GetObject()) {
        if (read(key.GetString(), value, *recipe)) continue;
        log("%s: '%s' makes no sense", file.c_str(), key.GetString());
        return std::make_shared<Recipe>();
    }
    return recipe;
}

/// Read once for all effects of the same kind that are on the screen.
std::shared_ptr<const Recipe> recipeOf(std::string_view file) {
    static std::map<std::string, std::weak_ptr<const Recipe>, std::less<>> inUse;
    auto& known = inUse[std::string(file)];
    auto recipe = known.lock();
    if (!recipe) known = recipe = readRecipe(std::string(file));
    return recipe;
}

} // namespace

bool Particles::init(std::string_view file) {
    recipe = recipeOf(file);
    everyFrame([this](Seconds dt) { advance(dt); });
    restart();
    return true;
}

void Particles::restart() {
    owed = recipe->burst;
    age = 0;
    begun = false;
    stopped = recipe->pictures.empty();
}

/// From the emitter's own space to that in which its particles fly: the scene's, or its own.
Transform Particles::place() const {
    return recipe->attached ? Transform{} : toWorld();
}

void Particles::bear(const Transform& place) {
    const Recipe& r = *recipe;
    const float way = r.direction.any() * circle / 360, speed = r.speed.any();
    const float scale = std::hypot(place.a, place.b);
    const Point at = Point{size().width * anchor().x, size().height * anchor().y} +
                     Point{between(-0.5f, 0.5f) * r.area.from, between(-0.5f, 0.5f) * r.area.to};
    const Point from = place(at);
    const float upright = std::atan2(place.b, place.a) * 360 / circle;
    flying.push_back({anyOf(r.pictures), anyOf(r.colours), from,
                      place(at + Point{std::cos(way), std::sin(way)} * speed) - from, scale,
                      std::max(0.01f, r.life.any()), r.size.any(), r.turn.any() - upright, r.spin.any(), r.sway.any(),
                      between(0, circle)});
}

void Particles::advance(Seconds dt) {
    const Recipe& r = *recipe;
    const float kept = std::exp(-r.slows * dt);
    for (auto& p : flying) {
        p.age += dt;
        p.speed = (p.speed + Point{r.pull.from, r.pull.to} * (p.scale * dt)) * kept;
        p.at += p.speed * dt;
        p.turn += p.spin * dt;
    }
    std::erase_if(flying, [](const Particle& p) { return p.age >= p.life; });

    const Transform now = place();
    if (!begun) before = now;
    begun = true;
    if (!stopped) {
        owed += r.perSecond * std::min(dt, r.lasts - age);
        age += dt;
        // Those of one frame are born all along the emitter's way, or a quick one would leave a row of clumps.
        const int born = int(owed);
        owed -= float(born);
        for (int i = 1; i <= born && flying.size() < mostAlive; i++) {
            const float part = float(i) / float(born);
            Transform there = now;
            there.tx = before.tx + (now.tx - before.tx) * part;
            there.ty = before.ty + (now.ty - before.ty) * part;
            bear(there);
        }
        if (age >= r.lasts || r.perSecond <= 0) stop();
    }
    before = now;
    if (removes && over()) remove();
}

void Particles::draw(Painter& painter, const Transform& world, const Tint& tint) const {
    const Recipe& r = *recipe;
    const Transform space = r.attached ? world : world * toWorld().inverse();
    for (size_t i = flying.size(); i-- > 0;) { // the youngest lies in front
        const Particle& p = flying[i];
        const float part = p.age / p.life, swing = p.phase + p.age * circle / 2;
        const float fade =
            std::min({1.f, r.fadeIn > 0 ? part / r.fadeIn : 1, r.fadeOut > 0 ? (1 - part) / r.fadeOut : 1});
        const float size = p.scale * p.size * (1 + (r.sizeAtEnd - 1) * part), turn = -p.turn * circle / 360;
        const float thin = r.tumble > 0 ? std::cos(p.phase + p.age * r.tumble * circle) : 1; // seen from the side
        const Transform own{std::cos(turn) * size,
                            std::sin(turn) * size,
                            -std::sin(turn) * size * thin,
                            std::cos(turn) * size * thin,
                            p.at.x + p.scale * p.sway * std::sin(swing),
                            p.at.y};
        const Size box = p.picture->size;
        Tint colour = tint.under(p.colour, 255);
        colour.a *= fade;
        painter.picture(*p.picture, {-box.width / 2, -box.height / 2, box.width, box.height}, space * own, colour,
                        r.glow ? Look::glowing : Look::plain);
    }
}

} // namespace engine
