#include "shell/MainButton.h"

#include <numbers>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Button.h"

using namespace engine;

namespace {

constexpr std::string_view green = "help/random/towa_tuple.png";

float area(const Button& button) {
    return button.size().width * button.size().height;
}

std::shared_ptr<Button> largest(const Node& on) {
    std::shared_ptr<Button> found;
    for (const auto& part : on.children()) {
        if (!part->visible() || part->opacity() == 0) continue;
        auto one = std::dynamic_pointer_cast<Button>(part);
        if (one && !(one->enabled() && one->bright() && one->picture() && one->picture()->name == green)) one = nullptr;
        if (!one) one = largest(*part);
        if (one && (!found || area(*one) > area(*found))) found = one;
    }
    return found;
}

/// A streak that runs from the button's left to its right.
void glint(Button& over) {
    constexpr float beside = 0.14f, high = 0.7f;
    constexpr Seconds runs = 0.55f, late = 0.1f;
    const Size size = over.size();
    const auto streak = create<Sprite>("ui/glint.png");
    streak->setLook(Look::glowing);
    streak->setScale(size.height * high / streak->size().height);
    streak->setPosition(size.width * beside, size.height / 2);
    streak->setOpacity(0);
    streak->run(sequence({wait(late),
                          together({moveTo(runs, {size.width * (1 - beside), size.height / 2}),
                                    sequence({fadeTo(runs / 3, 255), wait(runs / 3), fadeTo(runs / 3, 0)})}),
                          removeSelf()}));
    over.add(streak, 1);
}

} // namespace

void mainButton::calls(const Node& screen) {
    constexpr float larger = 0.05f;
    constexpr Seconds beat = 0.32f;
    constexpr int action = 7; // no second one beside it
    const auto button = largest(screen);
    if (!button) return;
    const auto swells = [&](float by) {
        return follow(beat, 0, 1, [b = button.get(), by](float part) {
            b->setSwell(1 + by * std::sin(part * std::numbers::pi_v<float>));
        });
    };
    button->run(sequence({swells(larger), swells(larger * 0.6f)}), action);
    glint(*button);
}
