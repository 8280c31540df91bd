#include "merge/screens/BuildPopups.h"

#include "Young/Effects.h"
#include "engine/core/Log.h"
#include "events/HelpPage.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "made/texts/merge_board.h"
#include "merge/rules/BuildMap.h"
#include "merge/rules/BuildTrack.h"
#include "merge/rules/MergeConfig.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

namespace {

constexpr HelpPage help{res::merge_build_help,
                        {txt::merge_build_help_merge, txt::merge_build_help_tap, txt::merge_build_help_done},
                        sounds::window};

} // namespace

Words nameOfPicture(int which) {
    return txt::merge::beach_party + which;
}

void openBuildHelp(Node& over) {
    openHelp(over, help);
}

// ---- All five

void MutexMergeLoopView::open(Node& over, Go go) {
    openPopup<MutexMergeLoopView>(over, 0, "LayerMergeOverView", std::move(go));
}

bool MutexMergeLoopView::init(const Go& go) {
    const bool town = MergeConfig::season() == 1;
    if (!Popup::init(res::merge_pictures, {.sound = sounds::window})) return false;
    onPress(res::close_button, sounds::window, [this] { close(); });
    title(txt::merge::build);
    setTextFloor(text(res::note), txt::merge::new_kinds);
    on(MergeConfig::begun, [this] { close(); });
    for (int i = 0; i < track::pictures; i++) {
        const auto card = button(series(res::card, i));
        setTextFloor(find<Text>(card, "Text"), nameOfPicture(i), 2);
        const auto view = find<Sprite>(card, res::picture);
        view->setPicture(engine::format(town ? "merge/quarter%d.png" : "merge/picture%d.png", i));
        if (town) view->setScale(0.15f);
        const auto sign = find(card, "sign");
        sign->setVisible(i == (town ? map::phase() : track::index()));
        setTextFloor(find<Text>(sign, "Text"), txt::merge_you_are_here);
        onPress(card, sounds::window, [this, go, i] {
            go(i);
            close();
        });
    }
    return true;
}

// ---- One is finished

void ProcessMergeBuildRubbish::open(Node& over, int coins, std::function<void()> then) {
    openPopup<ProcessMergeBuildRubbish>(over, 0, "LayerMergeBuildDone", coins, std::move(then));
}

bool ProcessMergeBuildRubbish::init(int coins, std::function<void()> then) {
    constexpr Seconds counts = 2;
    const std::string layout = PartName(res::merge_picture_done);
    const PopupStyle style{.sound = "quillmoor_nob_communication"};
    if (!RewardPopup::init(layout, {{item::coins, coins}}, {.then = std::move(then)}, style)) return false;
    title(txt::merge_picture_done);
    setTextFloor(text(res::message), txt::merge_picture_praise, 2);
    setTextFloor(text(res::label), txt::merge_picture_pays);
    label(res::action_button, txt::merge_collect);
    tiles = {find(panel, res::amount)};
    setAmount(tiles[0], 0);
    button(res::action_button)->setVisible(false);
    for (int step = 1; step <= 60; step++) after(counts * float(step) / 60, [this] { count(); });
    tell(counts);
    onPress(res::action_button, [this] { fly(); });
    return true;
}

void ProcessMergeBuildRubbish::count() {
    constexpr int all = 60;
    steps++;
    setAmount(tiles[0], int((long long)goods[0].count * steps / all));
    if (steps == all / 2) // from behind the board: the sum can be read
        addGladEffect(*panel, "events/coin_fountain.plist", tiles[0]->position(), {0.5f, 0.5f}, 1.4f)->setZ(-1);
    if (steps < all) return;
    const auto way = button(res::action_button);
    way->setVisible(true);
    way->setScale(0);
    way->run(ease(Ease::backOut, scaleTo(0.3f, 1)));
}
