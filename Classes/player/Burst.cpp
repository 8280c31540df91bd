#include "player/Burst.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/layout/Layout.h"
#include "made/names/parts.h"
#include "shell/Find.h"

using namespace engine;

namespace {

struct Burst {
    int start = 30, distance = 50, end = 0, time = 60;
};

Burst read(const std::string& text) {
    Burst burst;
    const std::pair<const char*, int Burst::*> keys[] = {
        {"start", &Burst::start}, {"distance", &Burst::distance}, {"end", &Burst::end}, {"time", &Burst::time}};
    const auto words = EulerianString(text, "*", false);
    for (size_t i = 0; i + 1 < words.size(); i += 2)
        for (const auto& [key, value] : keys)
            if (words[i] == key) burst.*value = std::atoi(words[i + 1].c_str());
    return burst;
}

float some(int steps, float step) {
    return float(chance::below(steps)) * step;
}

/// `reach`: how far the outermost part is.
void fling(const NodePtr& part, const Burst& burst, int reach) {
    const Point at = part->position();
    const int away = int(std::hypot(at.x, at.y));
    const int ratio = away ? reach / away : 0; // parts near the middle fly farther
    const float target = std::floor(float(away) + float(burst.distance * ratio) * 0.8f), angle = std::atan2(at.y, at.x);
    const Seconds time = float(burst.time) / 60 + some(6, 0.05f);
    const float x = some(5, 0.1f) + 0.5f, y = some(5, 0.1f) + 0.5f;

    part->setScale(float(burst.start) / 100 * 0.5f + some(5, 0.05f));
    part->setRotation(some(360, 1));
    part->setOpacity(128 + chance::below(127));
    part->run(sequence({together({moveTo(time, {x * target * std::cos(angle), y * target * std::sin(angle)}),
                                  scaleTo(time, float(burst.end) / 100 + some(6, 0.01f)),
                                  rotateBy(time, some(20, 50) - 500), ease(Ease::sineIn, fadeOut(time))}),
                        removeSelf()}));
}

} // namespace

void NodeShapeOperand::setApiCsb(std::string_view layoutFile, Node& parent) {
    const auto shown = layout::load(layoutFile);
    add(shown, 0);
    parent.add(shared_from_this());

    const auto body = find(shown, res::body);
    const Burst burst = read(body->customText);
    int reach = 0;
    for (const auto& part : body->children())
        reach = std::max(reach, int(std::hypot(part->position().x, part->position().y)));
    for (const auto& part : std::vector(body->children())) fling(part, burst, reach);
    run(sequence({wait(float(burst.time) / 60 + 0.3f), removeSelf()}));
}
