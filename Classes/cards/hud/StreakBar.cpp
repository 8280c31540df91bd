#include "cards/hud/StreakBar.h"

#include "engine/graphics/Sprite.h"
#include "made/names/hud.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "shell/Find.h"

using namespace engine;

namespace {
constexpr int slots = 5;
}

void FoundGameStreaks::setRootWell(const NodePtr& itsRoot, Node& parent) {
    root = itsRoot;
    root->setScale(1.15f);
    content = find(root, res::content);
    reward = find(content, res::holder, res::picture);
    home = reward->position();
    whole = find(content, res::streak_bar)->size();
    parent.add(shared_from_this());
}

NodePtr FoundGameStreaks::slot(int fromTheLeft) const {
    return find(content, series(res::slot, fromTheLeft + 1));
}

void FoundGameStreaks::updateHealthily(const StreakRow& row) {
    const float spacing = slot(1)->position().x - slot(0)->position().x;
    find(content, res::streak_bar)->setSize({whole.width - spacing * float(slots - row.target()), whole.height});
    find<Sprite>(reward)->setPicture("help/beach/reward" + std::to_string(int(row.reward()) + 1) + ".png");
    for (int i = 0; i < slots; i++) {
        slot(i)->setVisible(i < row.target());
        find(slot(i), res::mark)->setVisible(false);
        find(slot(i), res::glow)->setVisible(false);
    }
    shown = row.marks().size();
    for (size_t mark = 0; mark < shown; mark++) showMark(row, mark);
}

void FoundGameStreaks::showMark(const StreakRow& row, size_t mark) {
    constexpr int pictures = 7;
    const NodePtr place = slot(row.target() - 1 - int(mark));
    const auto picture = find<Sprite>(place, res::mark);
    const int kind = row.marks()[mark];
    if (kind <= pictures) picture->setPicture("help/beach/type" + std::to_string(kind) + ".png");
    for (const NodePtr& part : {NodePtr(picture), find(place, res::glow)}) {
        part->stopActions();
        part->setVisible(true);
        part->setOpacity(255);
        part->setScale(1);
    }
}

void FoundGameStreaks::ImageFoward(const StreakRow& row) {
    constexpr Seconds comes = 0.3f;
    if (row.marks().size() <= shown) return; // while a full row pays, nothing else counts
    const size_t last = shown++;
    showMark(row, last);
    const NodePtr place = slot(row.target() - 1 - int(last));
    const auto mark = find(place, res::mark), glow = find(place, res::glow);
    mark->setScale(0);
    mark->run(scaleTo(comes, 1));
    glow->setOpacity(0);
    glow->run(fadeIn(comes));
}

void FoundGameStreaks::SockReward() {
    constexpr Seconds pause = 1, comes = 0.3f;
    reward->stopActions();
    reward->run(sequence({hide(), wait(pause), place(home + Point{0, 100}), show(), moveTo(comes, home)}));
}
