#include "games/boxes/BoxPopups.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/core/Log.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widgets.h"
#include "events/HelpPage.h"
#include "made/names/boxes.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/open_box.h"
#include "made/texts/general.h"
#include "made/texts/shop.h"
#include "made/texts/steps.h"
#include "passes/PaidPass.h"
#include "passes/VipOffer.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

constexpr HelpPage help{res::box_pass_help,
                        {txt::open_box::pass_crowns, txt::open_box::pass_vip, txt::open_box::pass_again}};

/// Each round of the pass has other colours, and so has its end.
void showRound(const NodePtr& panel, const char* part) {
    find<Sprite>(panel, part)->setPicture(format("boxes/%s_%d.png", part, int(boxpass::checkActive()) / 2 + 1));
}

} // namespace

// ---- What a crown has won

bool FallOpenCanChestOfFortune::init(std::function<void()> seen) {
    if (!Popup::init(res::box_cleared)) return false;
    title(txt::open_box::crown_found);
    const int cleared = boxes::ReferenceLevelId();
    setTextFloor(
        text(res::message),
        outOf(cleared ? cleared : boxes::boards, boxes::boards) + "! " + getStringById(txt::open_box::next_boxes), 2);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this, seen = std::move(seen)] { close(seen); });
    return true;
}

bool AirconditionerOpenMostCongrats::init(std::function<void()> seen) {
    constexpr Seconds begins = 1 / 12.f;
    if (!RewardPopup::init(PartName(res::box_great_prize), {{item::coins, boxes::greatPrize}},
                           {.then = std::move(seen)}, {.sound = "quillmoor_jus_spring"}))
        return false;
    title(txt::hooray);
    setTextFloor(text(res::message), txt::open_box::all_boards, 2);
    tiles = {find(panel, res::amount)};
    setAmount(tiles[0], 0);
    label(res::action_button, txt::collect);
    button(res::action_button)->setVisible(false);
    after(begins, [this] { updateUrl(boxes::greatPrize); });
    return true;
}

/// Its thousands rise evenly, and what stands behind them rolls.
void AirconditionerOpenMostCongrats::updateUrl(int amount) {
    constexpr int steps = 120, thousand = 1000;
    constexpr const char* counts = "counts";
    every(
        0.01f,
        [this, amount, step = 0](Seconds) mutable {
            playSoundHelp("quillmoor_rea_dead");
            if (++step == steps / 2) // from behind the board: the sum can be read
                addGladEffect(*panel, "win/confetti.plist", tiles[0]->position(), {0.5f, 0.5f}, 1)->setZ(-1);
            if (step < steps)
                return setAmount(tiles[0], amount * step / steps / thousand * thousand + 111 * (step % 10) + 210);
            setAmount(tiles[0], amount);
            const auto takes = button(res::action_button);
            takes->setScale(0);
            takes->setVisible(true);
            takes->run(ease(Ease::backOut, scaleTo(0.3f, 1)));
            stopTick(counts);
        },
        counts);
}

// ---- The pass

bool LayerOpenUnluckyQuestDifficult::init() {
    if (!Popup::init(res::box_pass)) return false;
    title(txt::open_box::crown_pass);
    setTextFloor(text(res::label), txt::free);
    label(res::action_button, txt::collect);
    onPress(res::help_button, nullptr, [this] { openHelp(*parent(), help); });
    onPress(res::action_button, nullptr, [this] { claim(); });
    onPress(res::buy_button, nullptr, [this] { offer(); });
    on(boxes::crownsChanged, [this] { updateHealthily(); });
    updateHealthily();
    constexpr int ahead = 3; // steps, to the left of the one that is reached
    const auto list = find<ScrollView>(panel, res::scroll);
    const float all = list->inner()->size().width, hidden = all - list->size().width;
    const float before = all * float(boxpass::getOpenHardwareCrown() - ahead) / boxpass::length;
    list->scrollToPercent(std::clamp(100 * before / hidden, 0.f, 100.f), 0, 0);
    return true;
}

void LayerOpenUnluckyQuestDifficult::updateHealthily() {
    using namespace boxpass;
    const int crowns = getOpenHardwareCrown();
    const bool vip = isVip(), done = checkActive() == Bought::done;
    for (const char* part : {"vip_row", "vip"}) showRound(panel, part);
    const auto steps = find<ScrollView>(panel, res::scroll)->inner();
    find<LoadingBar>(steps, res::track, res::bar)->setPercent(100.f * float(std::min(crowns, length)) / length);
    for (int i = 0; i < length; i++) {
        const auto step = find(steps, series(res::step, i + 1));
        find<Sprite>(step, res::face)->setPicture(i < crowns || done ? "ui/round_orange.png" : "ui/round_grey.png");
        showPrize(find(step, "vip_prize"), vipPrize(i), vip && i < crowns, i < vipClaimed(), !vip && !done);
        showPrize(find(step, "free_prize"), freePrize(i), i < crowns, i < freeClaimed() || done, false);
    }
    button(res::action_button)->setVisible(!done);
    button(res::action_button)->setUsable(waits());
    button(res::buy_button)->setVisible(onSale() && openBox.running());
    setPrice(button(res::buy_button), onSale());
}

void LayerOpenUnluckyQuestDifficult::showPrize(const NodePtr& place, Item prize, bool reached, bool taken,
                                               bool locked) {
    constexpr int pale = 130;
    setReward(place, prize);
    find(place, "shine")->setVisible(reached && !taken);
    find(place, res::tick)->setVisible(taken);
    find(place, "lock")->setVisible(locked);
    find(place, res::holder)->setOpacity(taken ? pale : 255);
}

void LayerOpenUnluckyQuestDifficult::claim() {
    const auto goods = boxpass::claim();
    if (goods.empty()) return offer(); // what the crowns beyond the tenth wait for
    showRewardList(*parent(), goods, {.z = z() + 1});
}

void LayerOpenUnluckyQuestDifficult::offer() {
    openPopup<PartnerOpenBoxQuestPassLaugh>(*parent(), 0, res::LayerOpenBoxQuestPassBuy);
}

bool PartnerOpenBoxQuestPassLaugh::init() {
    if (!Popup::init(res::box_pass_buy)) return false;
    const auto prizes = boxpass::vipPrizes();
    title(txt::open_box::crown_pass);
    setTextFloor(text(res::message), txt::open_box::pass_vip);
    addRewards(find(panel, res::holder), prizes, int(prizes.size()));
    showValidity(panel, [] { return openBox.left(); });
    setPrice(button(res::buy_button), boxpass::onSale());
    onPress(res::buy_button, sounds::confirm, boxpass::buy);
    return true;
}

void LayerOpenMany_to_manyMenuPassComplete::open(Node& scene, const Product&) {
    openPopup<LayerOpenMany_to_manyMenuPassComplete>(scene, 1, "LayerOpenBoxQuestPassComplete");
}

bool LayerOpenMany_to_manyMenuPassComplete::init() {
    if (!Popup::init(res::box_pass_bought)) return false;
    showRound(panel, "vip");
    const bool runs = openBox.running();
    title(runs ? txt::hooray : txt::for_next_time);
    setTextFloor(text(res::message),
                 runs && paidPass::holdsForNext(openBox.left()) ? txt::also_next : txt::open_box::pass_vip, 2);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this] { close(); });
    return true;
}

// ---- The sale

bool LayerNestedRepresentSale::init() {
    if (!Popup::init(res::box_sale)) return false;
    title(txt::open_box::one_more);
    const auto half = boxes::halfOfSale();
    for (const int row : {res::holder, res::group}) addRewards(find(panel, row), half, int(half.size()));
    setPrice(button(res::buy_button), openBox.sales[0].products[0].number);
    onPress(res::buy_button, sounds::confirm, boxes::buy);
    return true;
}
