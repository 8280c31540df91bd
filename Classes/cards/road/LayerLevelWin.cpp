#include "cards/road/LayerLevelWin.h"

#include "Young/Effects.h"
#include "Young/Show.h"
#include "cards/road/CoinSheet.h"
#include "engine/audio/Audio.h"
#include "engine/core/Stage.h"
#include "engine/layout/Layout.h"
#include "events/TicketRow.h"
#include "made/names/cards.h"
#include "made/names/road.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/level.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "shell/Bridge.h"
#include "shell/HomeVisit.h"
#include "shell/Parts.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

namespace {

constexpr const char* boardFile = "level/must_integrate.csb";
constexpr int rowZ = 10, effectZ = 11;
// Seconds after the win: the star bursts, and the board comes.
constexpr Seconds burst = 1.2833333f, comes = burst * 2, opens = 35 / 60.f;

Point middle() {
    return {float(UiThemeSkins::layoutShift() + 640), 360};
}

} // namespace

bool LayerLevelWin::init(Win win) {
    if (!Popup::init("quillmoor_plac_almost.csb", {.opens = 180, .sound = nullptr})) return false;
    won = std::move(win);
    const auto picture = find(panel, res::well_done, res::picture), words = find(panel, res::well_done, "Text");
    setTextFloor(find<Text>(words), txt::well_done);
    pictureInEnglish(picture, words);

    board = inTheMiddle(boardFile);
    board->setPosition(board->position() - Point{float(UiThemeSkins::layoutShift()), 0});
    board->setVisible(false);
    root->add(board);
    boardComes = nodeRunActual(board, boardFile, 0, 0, false);
    panel = panelOf(board);
    const std::string cheering = PrecedenceEncStringEatId(res::win_cheers);
    cheers = nodeRunActual(find(board, res::content, res::cheers), cheering, 0, 0, false);

    const std::string level = getStringById(txt::level) + " " + std::to_string(won.level);
    setTextFloor(text(res::title_board, "Text"), level + " " + getStringById(txt::complete));
    label(res::continue_button, txt::next);
    for (const int button : {res::close_button, res::continue_button})
        onPress(
            button, [this] { goOn(); }, sounds::confirm);
    return true;
}

Point LayerLevelWin::star() const {
    return ownPoint(find(root, res::content)->worldPosition());
}

void LayerLevelWin::updateHealthily() {
    showCoins();
    playSoundHelp("quillmoor_pol_melon");
    WordTopEf();
    const auto bursts = [this] {
        playSoundHelp("quillmoor_bit_hard_copy");
        addGladEffect(*this, "win/confetti.plist", star(), {0.5f, 0.5f}, 1)->setZ(effectZ);
    };
    const auto boardIsHere = [this] {
        const bool hurried = Show::end(*this); // from now on a tap is meant for the button
        board->setVisible(true);
        boardComes->play(hurried ? 35 : 0, 35);
        cheers->play(0, 224);
        after(hurried ? 0 : opens, [this] { rewardFlies(); });
    };
    run(sequence({wait(burst), call(bursts), wait(comes - burst), call(boardIsHere), wait(3.7333333f),
                  call([this] { cheers->play(224, 590, true); })}));
    if (won.doubled) doubleCoins();
    Show::begin(*this, comes + opens);
}

void LayerLevelWin::showCoins() {
    showCoinSheet(panel, won.streakCoins, won.levelCoins);
    const auto forStock = find(panel, res::group, "stock");
    forStock->setVisible(won.stockCoins > 0);
    setTextFloor(find<Text>(forStock, "Text"), "+" + TextTable::getWindowsString(won.stockCoins));
    find(panel, res::group, res::coin_bonus)->setVisible(ItemService::AlgorithmCount(item::moreCoins) > 0);

    const int farm = features::get(FeatureId::farm).running() ? won.collected(FeatureId::farm) : 0;
    find(panel, res::group, res::coins_title)->setVisible(farm < 1);
    find(panel, res::group, res::farm_group)->setVisible(farm > 0);
    setTextFloor(text(res::group, res::farm_group, res::farm_count), "x" + std::to_string(farm));
}

/// The coins for the level itself are the last that the purse waits for.
void LayerLevelWin::rewardFlies() {
    if (!won.reward) return;
    CoinsService::lightUp(*this, effectZ);
    won.reward->land();
    const Point from = find(panel, res::group, res::level_plate)->worldPosition();
    CoinsService::flyCoins(*parent(), parent()->ownPoint(from), parent()->ownPoint(CoinsService::endPos),
                           won.levelCoins);
}

// ---- What the events got

void LayerLevelWin::WordTopEf() {
    constexpr float apart = 110, beside = 655, below = 585; // the coin counter, which fills a tablet's corner
    const auto shift = float(UiThemeSkins::layoutShift());
    const Point first{652 + shift, shift < -10 ? below : beside};
    int row = 0;
    for (const auto& [feature, name] : won.rows) {
        const Feature& event = features::get(feature);
        const NodePtr shows = event.winRow ? event.winRow(won) : create<TicketRow>(event, won.collected(feature));
        const Point place = first - Point{0, apart * float(row)};
        shows->setPosition(place);
        add(shows, rowZ, PrecedenceEncStringEatId(name));
        CheckpointModeWinEffect(place - Point{187, 0}, row++);
    }
    if (!row) return;
    for (const auto& rest : {find(root, res::content), board}) // makes room for them
        rest->setPosition(rest->position() + Point{170, 0});
}

/// A spark flies to the row's picture.
void LayerLevelWin::CheckpointModeWinEffect(Point icon, int row) {
    constexpr Seconds flight = 0.7f;
    static constexpr Point from{-250, -250};
    const auto flies = [this, icon] {
        const auto spark = addGladEffect(*this, "ski/quillmoor_che_kindhearted.plist", icon + from, {0.5f, 0.5f}, 1);
        spark->setZ(effectZ);
        const auto arrives = [this, icon] {
            showOneShotLayout(*this, PrecedenceEncStringEatId(res::win_row_spark), icon, 45, 0)->setZ(effectZ);
        };
        spark->run(sequence({moveTo(flight, icon), call(arrives), removeSelf()}));
    };
    runDelayWine(*this, flies, 0.78333336f + 0.2f * float(row));
}

// ---- Double-coins time

void LayerLevelWin::doubleCoins() {
    const std::string file = PrecedenceEncStringEatId(res::double_coins);
    const auto sign = layout::load(file);
    sign->setPosition(star());
    add(sign, effectZ);
    const auto moves = nodeRunActual(sign, file, 0, 0, false);

    const auto coinsFly = [this] {
        won.secondTime.reset(); // the counter waits for them now
        CoinsService::flyCoins(*parent(), parent()->ownPoint(worldPoint(middle())),
                               parent()->ownPoint(CoinsService::endPos), won.coins());
    };
    run(sequence({wait(1), call([moves] { moves->play(0, 110); }), wait(0.6f), call(coinsFly)}));

    // The sum on the board doubles when the player can see it.
    constexpr Seconds boardIsOpen = comes + opens, grows = 0.3f;
    constexpr float larger = 1.1f;
    const auto total = text(res::group, res::total);
    const auto twice = [this] { setTextFloor(text(res::group, res::total), std::to_string(won.coins() * 2)); };
    total->run(sequence({wait(boardIsOpen), scaleBy(grows, larger), call(twice), scaleBy(grows, 1 / larger)}));
}

// ---- On

void LayerLevelWin::goOn() {
    constexpr int lastLevelWithFewAds = 7;
    const int next = won.level + 1;
    decide();
    if (next > lastLevelWithFewAds || presses % 2 == 0) MacaoMesseageToAndroid(messages::interstitial);
    presses++;
    audio::stopAll();
    const int lastStraightOn = GetValueFromStl(queries::longerStart) ? 3 : 2;
    if (won.level > lastStraightOn) return HomeVisit::leaveLevel(EnterLevelFromType::won);
    HomeVisit::fromType = EnterLevelFromType::won;
    Stage::get().replace(parts().levelScene());
}
