#include "cards/hud/LevelButton.h"

#include <utility>

#include "Young/Effects.h"
#include "engine/ui/Touch.h"
#include "made/names/shell.h"
#include "shell/Find.h"
#include "shell/Popup.h"

using namespace engine;

void LevelButton::setRootWell(const NodePtr& itsRoot, Node& parent) {
    root = itsRoot;
    content = find(root, res::content);
    button = find<Button>(content, buttonName);
    thumb = std::make_shared<Thumb>(button, root);
    button->onPress([this] { thumb->press([this] { press(); }, nullptr); });
    // The thumbs that hold the phone lie in its corners: under one that rests there, the button comes up again.
    button->onTouch([this](Press how) {
        constexpr Seconds rests = 2;
        const auto comesUp = [this](Seconds) { setEnabled(false); };
        if (how == Press::began) every(rests, comesUp, "rests");
        if (how == Press::ended || how == Press::cancelled) stopTick("rests");
    });
    every(Thumb::looks, [this](Seconds) { look(); });
    timeline = nodeRunActual(root, PartName(layout), 0, 0, false);
    parent.add(shared_from_this());
    updateHealthily();
}

void LevelButton::look() {
    const bool hidden = Popup::hides(*button);
    if (hidden) thumb->forget();
    // While the table is busy it is still the same button.
    if (!hidden && button->enabled()) thumb->look();
    // What the player has closed themselves isn't in the way of the next press, except where they did that.
    if (std::exchange(covered, hidden) && !hidden)
        after(Thumb::expects, [this, tap = Touches::get().lastTap().at] { thumb->expected(tap); });
}

void LevelButton::show() {
    if (isOut) return;
    isOut = true;
    thumb->forget();
    updateHealthily();
    timeline->play(0, arrives);
}

void LevelButton::hide() {
    if (!isOut) return;
    isOut = false;
    timeline->play(50, 65);
}
