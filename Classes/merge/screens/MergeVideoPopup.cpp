#include "merge/screens/MergeVideoPopup.h"

#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "made/texts/free_coins.h"
#include "made/texts/units.h"
#include "merge/rules/MergeChests.h"
#include "merge/rules/MergeConfig.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

void ChanceMergeRewardCap::open(Node& over, Prize prize) {
    openPopup<ChanceMergeRewardCap>(over, 1, "LayerMergeVideo", prize);
}

bool ChanceMergeRewardCap::init(Prize prize) {
    if (!Popup::init(res::merge_video)) return false;
    cell = prize.cell;
    const bool bubble = cell != nowhere;
    title(txt::merge::for_free);
    label(res::action_button, txt::watch_video);
    image(res::picture)->setPicture(bubble ? merge::picture(at(cell).item) : "merge/chest_0.png");
    const std::string watched =
        bubble ? outOf(bubbleVideos(), videosForBubbles) : outOf(chests::videos(), chests::videosADay);
    setTextFloor(text(res::message), getStringById(txt::merge::today) + " " + watched);
    find(panel, "bubble")->setVisible(bubble);
    find(panel, res::countdown)->setVisible(bubble);
    onPress(res::action_button, sounds::confirm, [this] { cell == nowhere ? chests::watch() : watchForBubble(cell); });
    for (const char* event : {changed, chests::changed, MergeConfig::begun})
        on(event, [this] {
            if (isOver()) close();
        });
    everySecond([this] {
        if (cell != nowhere) setTextFloor(text(res::countdown, "Text"), {txt::seconds, at(cell).secondsToBurst()});
    });
    return true;
}

/// It has been paid for, or has burst.
bool ChanceMergeRewardCap::isOver() const {
    return !isClosing() && (cell == nowhere ? chests::count(0) > 0 : !at(cell).bursts);
}
