#include "passes/StepIcon.h"

#include "Young/Sound.h"
#include "engine/layout/Layout.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "passes/StepLayer.h"
#include "player/Rewards.h"
#include "shell/Find.h"

using namespace engine;

bool StepIcon::init(const PassSteps& its, const char* layout, std::function<void()> press) {
    steps = &its;
    const auto root = layout::load(layout);
    add(root);
    moves = layout::timeline(layout);
    root->run(moves);
    moves->hold(0);
    button = find<Button>(root, res::button);
    setSize(button->size());
    setAnchor({0.5f, 0.5f});
    root->setPosition(size().width / 2, size().height / 2);
    button->onPress([press = std::move(press)] {
        playSoundHelp(sounds::confirm);
        press();
    });
    on(steps->changed, [this] { updateHealthily(); });
    on("update_language", [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

void StepIcon::updateHealthily() {
    showLevels(*steps, find(button, res::plate));
    find(button, res::marker)->setVisible(steps->isVip());
    const int waiting = steps->waiting();
    setWaiting(find(button, res::icon_badge), waiting);
    if (moving == (waiting > 0)) return;
    moving = waiting > 0;
    if (moving)
        moves->play("waits", true);
    else
        moves->hold(0);
}
