#include "games/bingo/BingoPopups.h"

#include "events/EventLayer.h"
#include "events/RewardShow.h"
#include "made/names/bingo.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/bingo.h"
#include "made/texts/general.h"
#include "made/texts/home.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
namespace words = txt::bingo;

void BossPandaFunnyShop::open(Node& home) {
    openPopup<BossPandaFunnyShop>(home, 0, res::LayerPandaBingoShop);
}

bool BossPandaFunnyShop::init() {
    if (!Popup::init(res::bingo_shop_popup, {.dim = 220})) return false;
    title(words::shop);
    for (int number = 1; const Product& pack : pandaBingo.sales.front().products) {
        const auto window = find(panel, series(res::bundle, number++));
        setPack(window, pack);
        onPress(find<Button>(window, res::buy_button), sounds::confirm, [pack] { order(pack); });
    }
    setTextFloor(text(res::message), {words::per_day, 1});
    on(bingo::changed, [this] { updateBuyOperating(); });
    everySecond([this] { updateBuyOperating(); });
    return true;
}

void BossPandaFunnyShop::updateBuyOperating() {
    button(series(res::bundle, 1), res::buy_button)->setUsable(bingo::hasDayPack());
}

bool PainterPandaBingoCommon::init() {
    if (!Popup::init(res::bingo_steps_popup, {.dim = 220})) return false;
    title(words::step_by_step);
    for (int step = 0; step < bingo::steps; step++) {
        const auto window = find(panel, series(res::part, step + 1));
        const auto& goods = bingo::inStep(step);
        fitRewards(find(window, res::holder), goods, {176, 220});
        const auto takes = find<Button>(window, res::buy_button);
        setPrice(takes, bingo::productOf(step));
        onPress(takes, sounds::confirm, [this, step] {
            if (step != bingo::step()) return;
            const auto goods = bingo::takeStep();
            if (!goods.empty()) collectPole(step, goods);
        });
    }
    updateHealthily();
    return true;
}

void PainterPandaBingoCommon::thank(Node& scene, const Product& pack) {
    const auto open = scene.child<PainterPandaBingoCommon>(PartName(res::LayerPandaBingoSteps));
    open ? open->collectPole(bingo::soldStep, pack.goods) : showPurchase(scene, pack);
}

void PainterPandaBingoCommon::updateHealthily() {
    const int shown = bingo::step();
    for (int step = 0; step < bingo::steps; step++) {
        const auto window = find(panel, series(res::part, step + 1));
        find(window, res::tick)->setVisible(step < shown);
        const auto takes = find<Button>(window, res::buy_button);
        takes->setVisible(step >= shown);
        takes->setUsable(step == shown);
        find(window, res::lock)->setVisible(step > shown);
    }
}

/// The step that was taken gets its tick; then the next one opens.
void PainterPandaBingoCommon::collectPole(int step, const std::vector<Item>& goods) {
    constexpr Seconds ticks = 0.3f, looks = 1.25f, again = 1.5f, each = 0.2f;
    const auto window = find(panel, series(res::part, step + 1));
    const auto tiles = find(window, res::holder)->children();
    for (size_t i = 0; i < goods.size() && i < tiles.size(); i++) flyToPurse(*parent(), tiles[i], goods[i]);
    find(window, res::buy_button)->setVisible(false);
    const auto tick = find(window, res::tick);
    const float full = tick->scale().x;
    tick->setVisible(true);
    tick->setScale(0);
    tick->run(ease(Ease::backOut, scaleTo(ticks, full)));
    const int next = bingo::step();
    after((next ? looks : again) + each * float(goods.size()), [this, next] {
        updateHealthily();
        button(series(res::part, next + 1), res::buy_button)->run(sequence({scaleTo(0.1f, 1.15f), scaleTo(0.2f, 1)}));
    });
}

bool LayerBclNortheastCongrats::init(std::function<void()> seen) {
    const std::string layout = PartName(res::bingo_champion_popup);
    if (!RewardPopup::init(layout, bingo::grandPrize(), {.then = std::move(seen)})) return false;
    title(words::champion);
    setTextFloor(text(res::message), words::all_rounds);
    setTextFloor(text(res::label), words::grand_prize);
    label(res::action_button, txt::collect_chest);
    tiles = addRewards(find(panel, res::holder), goods, int(goods.size()));
    return true;
}

bool hoorayUmlHers::init(std::function<void()> seen) {
    if (!Popup::init(res::bingo_again_popup)) return false;
    title(words::panda_bingo);
    setTextFloor(text(res::message), words::new_rounds, 2);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this, seen = std::move(seen)] { close(seen); });
    return true;
}
