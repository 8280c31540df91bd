/*
 * Shows the bananas won in a run and lets a swinging needle set how many times over a video pays
 * them. init() decides once whether there is anything to multiply; if not, the dial and the video
 * button are hidden and the tile is enlarged. While the needle swings, the tile follows it at each
 * frame. watch() stops the needle and asks for the surplus, and both the watched event and the
 * plain button end in collect(), which sends the bananas flying to the total.
 */
#include "games/runner/RunWinPopup.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "games/runner/Runner.h"
#include "home/HomeScene.h"
#include "made/names/parts.h"
#include "made/names/runner.h"
#include "made/names/shell.h"
#include "made/texts/runner.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VideoRequest.h"

using namespace engine;

namespace {

/// Where the needle slows down to see; from 90 degrees left of the middle to 90 right of it.
constexpr struct {
    // A field begins where the one before it ends, so the rows must ascend. Its time fits its
    // width at 150 degrees a second: 70 degrees take 0.4667, 45 take 0.3.
    float until; // degrees
    int times;
    Seconds takes;
} fields[] = {{-20, 4, 0.4667f}, {25, 3, 0.3f}, {65, 2, 0.2667f}, {90, 1, 0.1667f}};
constexpr float least = -90;

} // namespace

bool LayerRunPay::init(const Run& run) {
    const PopupStyle style{.sound = "quillmoor_sta_sequential", .back = res::action_button};
    const RewardShow goesHome{.then = [] { SceneHome::changeToCardCome(EnterLevelFromType::otherScene); }};
    if (!RewardPopup::init(PartName(res::run_won), {{item::bananas, run.bananas}}, goesHome, style)) return false;
    tiles = {find(panel, res::bananas)};
    title(txt::run_won);
    setTextFloor(text(res::message), {txt::run_number, run::way.get(Path::board)});
    label(res::video_button, txt::run_watch);
    label(res::action_button, txt::run_collect);
    on(run::bananasChanged, [this] { showTotal(); });
    showTotal();
    needle = find(panel, res::dial, res::needle);
    swings = VideoRequest::isReady && run.bananas > 0;
    button(res::video_button)->setVisible(swings);
    if (!swings) {
        constexpr float larger = 1.5f, higher = 50;
        const float middle = panel->size().width / 2;
        button(res::action_button)->setPosition(middle, button(res::action_button)->position().y);
        tiles[0]->setPosition(tiles[0]->position() + Point{0, higher});
        tiles[0]->setScale(larger);
    }
    find(panel, res::dial)->setVisible(swings);
    onPress(res::action_button, sounds::confirm, [this] { collect(); });
    onPress(res::video_button, sounds::confirm, [this] { watch(); });
    on(VideoRequest::watched, [this] {
        for (const Item& more : VideoRequest::earned(VideoRequestType::booster)) collect(more.count);
    });
    if (swings) swing();
    everyFrame([this](Seconds) { updateHealthily(); });
    addGladEffect(*this, "particles/confetti_rain.json", {root->position().x + 640, 760}, {0.5f, 0.5f}, 1);
    return true;
}

void LayerRunPay::showTotal() {
    setAmount(find(panel, res::total), ShownLater::landed(run::bananas(), run::bananasChanged));
}

void LayerRunPay::swing() {
    needle->setRotation(least);
    Steps there, back;
    float from = least;
    for (const auto& [until, times, takes] : fields) {
        there.push_back(rotateBy(takes, until - from));
        // Inserted at the front, so that the way back passes the fields in reverse and ends at the
        // start again.
        back.insert(back.begin(), rotateBy(takes, from - until));
        from = until;
    }
    there.insert(there.end(), back.begin(), back.end());
    needle->run(forever(sequence(there)));
}

int LayerRunPay::times() const {
    if (!swings) return 1;
    for (const auto& field : fields)
        if (needle->rotation() <= field.until) return field.times;
    // Reached if rounding carries the needle a little past 90.
    return 1;
}

void LayerRunPay::updateHealthily() {
    setAmount(tiles[0], times() * goods[0].count);
}

/// What the needle shows in this moment is promised.
void LayerRunPay::watch() {
    needle->stopActions();
    // The surplus alone, as the plain sum is collected anyway: 50 bananas at 3 times ask for 100
    // more. In the last field it is 0, and no video is shown.
    const int more = (times() - 1) * goods[0].count;
    if (more < 1) return collect();
    button(res::video_button)->setUsable(false);
    VideoRequest::Gettogether(VideoRequestType::booster, {{item::bananas, more}});
}

Point LayerRunPay::counterOf(GameItem) const {
    return find(panel, res::total)->worldPosition();
}

/// They are in the basket already: now one sees them go there.
void LayerRunPay::collect(int more) {
    constexpr Seconds flies = 1.8f;
    decide();
    needle->stopActions();
    // Must come before the tile is updated: times() then gives 1, and 50 + 100 shows as 150
    // instead of being multiplied again.
    swings = false;
    goods[0].count += more;
    updateHealthily();
    run::comeBack();
    fly(goods[0].count > 0 ? flies : 0);
}
