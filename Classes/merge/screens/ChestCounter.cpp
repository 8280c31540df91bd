#include "merge/screens/ChestCounter.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Button.h"
#include "made/names/parts.h"
#include "made/texts/features/merge.h"
#include "merge/rules/MergeChests.h"
#include "merge/screens/MergeBoardLayer.h"
#include "merge/screens/MergeVideoPopup.h"
#include "player/ItemService.h"
#include "player/ShownLater.h"
#include "shell/Find.h"
#include "shell/Texts.h"
#include "shell/VideoRequest.h"

using namespace engine;
using namespace merge;

namespace {

std::string pictureOf(int kind) {
    return "merge/chest_" + std::to_string(kind) + ".png";
}

} // namespace

bool ChestCounter::init(const NodePtr& itsCorner, MergeBoardLayer& itsBoard, std::function<void()> whenFull,
                        std::function<void()> whenEmpty) {
    corner = itsCorner;
    chest = find(corner, res::picture);
    board = &itsBoard;
    noRoom = std::move(whenFull);
    empty = std::move(whenEmpty);
    find<Button>(corner)->onPress([this] { open(); });
    on(chests::changed, [this] { updateHealthily(); });
    on(VideoRequest::watched, [this] {
        for (const Item& won : VideoRequest::earned(VideoRequestType::mergeChest)) arrive(won.count);
    });
    updateHealthily();
    every(1, [this](Seconds) { updateHealthily(); });
    return true;
}

void ChestCounter::updateHealthily() {
    const int kind = chests::shown(), all = chests::count(kind);
    const int count = kind ? all : ShownLater::landed(all, chests::changed);
    find<Sprite>(chest)->setPicture(pictureOf(kind));
    const auto words = find<Text>(corner, "count", "Text");
    chests::canWatch() ? setTextFloor(words, txt::merge::for_free) : setTextFloor(words, "x" + std::to_string(count));
    find(corner, "video")->setVisible(chests::canWatch());
}

void ChestCounter::open() {
    constexpr Seconds opens = 0.16f;
    const int kind = chests::shown();
    if (chest->actions()) return; // it still opens: the second tap of a hurried thumb
    if (chests::canWatch()) return ChanceMergeRewardCap::open(*board->parent()->parent(), {});
    if (!chests::count(kind)) return empty();
    const auto found = chests::open(kind);
    if (found.empty()) return noRoom();
    playSoundHelp("quillmoor_rev_theunitedstates");
    chest->run(sequence({scaleTo(0.08f, 1.15f, 0.8f), ease(Ease::backOut, scaleTo(opens, 0.95f, 1.2f)),
                         ease(Ease::backOut, scaleTo(0.2f, 1))}));
    addGladEffect(*corner, "ski/quillmoor_awa_bearborn.plist", {corner->size().width / 2, corner->size().height / 2},
                  {0.5f, 0.5f}, 1);
    board->arrive(found, {chest->worldPosition()});
}

void ChestCounter::arrive(int count) {
    constexpr Seconds waits = 1 / 6.f, flies = 1;
    if (!count) return;
    const auto flying = layout::load("merge/chests.csb");
    setTextFloor(find<Text>(flying, "count", "Text"), "x" + std::to_string(count));
    const Size screen = Stage::get().size();
    const Point from = corner->ownPoint({screen.width / 2, screen.height / 2}), to = chest->position();
    flying->setPosition(from);
    flying->setScale(1.3f);
    corner->add(flying, 1);
    const auto control = [&] { return ItemService::SilentlyControlPoint(from, to); };
    const auto held = shownLater(chests::changed, count);
    updateHealthily();
    flying->run(sequence({wait(waits), call([] { playSoundHelp(sounds::itemsFly); }),
                          together({bezierTo(flies, control(), control(), to), scaleTo(flies, 0.5f)}),
                          call([held] { held->land(); }), removeSelf()}));
}
