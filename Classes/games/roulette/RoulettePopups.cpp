#include "games/roulette/RoulettePopups.h"

#include "events/RewardShow.h"
#include "games/roulette/SuperRoulette.h"
#include "made/names/parts.h"
#include "made/names/roulette.h"
#include "made/names/shell.h"
#include "made/texts/features/super_roulette.h"
#include "made/texts/general.h"
#include "made/texts/level.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
namespace words = txt::super_roulette;

std::shared_ptr<PrizeWheel> rouletteWheel::fill(const NodePtr& place, Item (*prize)(int)) {
    const auto drawn = find(place, res::group);
    for (int i = 0; i < roulette::sectors; i++) setReward(find(drawn, res::disc, series(res::part, i + 1)), prize(i));
    return prizeWheel(drawn);
}

void LayerBeeRoulette10x::show(Node& scene, int sector) {
    const std::string name = PartName(res::LayerSuperRouletteTenfold);
    openPopup<LayerBeeRoulette10x>(scene, 0, name);
    const auto open = scene.child<LayerBeeRoulette10x>(name);
    open->paid.push_back({sector, holdBack(roulette::tenfold(sector))});
    if (open->paid.size() == 1) open->spin();
}

bool LayerBeeRoulette10x::init() {
    if (!Popup::init(res::roulette_tenfold)) return false;
    wheel = rouletteWheel::fill(find(panel, res::wheel_place), roulette::tenfold);
    title(words::tenfold);
    const std::string spin = getStringById(txt::spin);
    setTextFloor(text(res::buy_button, "Text"), spin + "  " + priceOf(superRoulette.sales[0].products[0].number));
    onPress(res::buy_button, sounds::confirm, roulette::buyTenfold);
    onPress(res::close_button, sounds::confirm, [this] {
        const auto leave = whileHere([this] {
            if (!paid.empty()) return;
            roulette::refuseTenfold();
            close();
        });
        openPopup<InventRoomRouletteQuit>(*parent(), 0, "LayerSuperRouletteQuit", leave);
    });
    return true;
}

void LayerBeeRoulette10x::spin() {
    const int sector = paid.front().sector;
    if (const auto question = parent()->child<Popup>("LayerSuperRouletteQuit")) question->close();
    playSoundHelp("quillmoor_fai_silent");
    wheel->spin(sector, rouletteWheel::turns, [this, sector] { stop(sector); });
    tell(rouletteWheel::turns);
}

void LayerBeeRoulette10x::stop(int sector) {
    constexpr Seconds shines = 1;
    playSoundHelp(rouletteWheel::stops);
    const auto seen = whileHere([this] {
        paid.pop_front();
        paid.empty() ? close() : spin();
    });
    tell(shines, [this, sector, seen] {
        showRewardList(*parent(), {roulette::tenfold(sector)}, {.then = seen});
        paid.front().prize = nullptr;
    });
}

bool InventRoomRouletteQuit::init(std::function<void()> leave) {
    if (!Popup::init(res::roulette_leave, {.dim = 220})) return false;
    title(txt::are_you_sure);
    setTextFloor(text(res::message), words::pays_tenfold, 2);
    label(res::stay_button, txt::keep_playing);
    label(res::leave_button, txt::leave);
    onPress(res::stay_button, [this] { close(); });
    onPress(res::leave_button, [this, leave] { close(leave); });
    return true;
}
