#include "cards/road/WinPopup.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/audio/Audio.h"
#include "engine/core/Stage.h"
#include "engine/layout/Layout.h"
#include "events/TicketRow.h"
#include "made/names/parts.h"
#include "made/names/road.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/level.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "shell/Bridge.h"
#include "shell/HomeVisit.h"
#include "shell/Parts.h"
#include "shell/Show.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr const char* boardFile = "level/must_integrate.csb";
constexpr int rowZ = 10, effectZ = 11;
// Seconds after the win: the star bursts, and the board comes.
constexpr Seconds burst = 1.2833333f, comes = burst * 2, opens = 35 / 60.f;

Point middle() {
    return {float(layoutShift() + 640), 360};
}

} // namespace

bool LayerLevelWin::init(Win win) {
    if (!Popup::init("quillmoor_plac_almost.csb", {.sound = nullptr})) return false;
    won = std::move(win);
    const auto picture = find(panel, res::well_done, res::picture), words = find(panel, res::well_done, "Text");
    setTextFloor(find<Text>(words), txt::well_done);
    pictureInEnglish(picture, words);

    board = inTheMiddle(boardFile);
    board->setPosition(board->position() - Point{float(layoutShift()), 0});
    board->setVisible(false);
    root->add(board);
    boardComes = nodeRunActual(board, boardFile, 0, 0, false);
    panel = panelOf(board);
    const std::string cheering = PartName(res::win_cheers);
    cheers = nodeRunActual(find(board, res::content, res::cheers), cheering, 0, 0, false);

    setTextFloor(text(res::title_board, "Text"), {txt::level_complete, won.level});
    label(res::continue_button, txt::next);
    for (const int button : {res::close_button, res::continue_button})
        onPress(button, sounds::confirm, [this] { goOn(); });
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
        cheers->play(0, 34);
        const Seconds counted = hurried ? 0 : sheet().count(panel, opens * 0.7f);
        after(counted, [this] {
            rewardFlies();
            if (won.doubled) doubleSum();
        });
    };
    run(sequence({wait(burst), call(bursts), wait(comes - burst), call(boardIsHere)}));
    if (won.doubled) doubleCoins();
    Show::begin(*this);
}

void LayerLevelWin::showCoins() {
    sheet().show(panel);
    find(panel, res::group, res::coin_bonus)->setVisible(ItemService::AlgorithmCount(item::moreCoins) > 0);

    // Tokens of a feature without a row beside the board stand on it, in place of the title.
    const auto tokens = find(panel, res::group, res::farm_group);
    tokens->setVisible(false);
    for (int id = 0; id < tokenFeatures; id++) {
        const Feature& feature = features::get(FeatureId(id));
        const int count = won.collected(FeatureId(id));
        if (count < 1 || feature.left() < 1 || std::ranges::count(won.rows, FeatureId(id), &WinRow::feature)) continue;
        tokens->setVisible(true);
        find<Sprite>(tokens, res::picture)->setPicture(feature.picture());
        setTextFloor(find<Text>(tokens, res::farm_count), "x" + std::to_string(count));
    }
    find(panel, res::group, res::coins_title)->setVisible(!tokens->visible());
}

/// The coins for the level itself are the last that the purse waits for.
void LayerLevelWin::rewardFlies() {
    if (!won.reward) return;
    CoinsService::lightUp(*this, effectZ);
    won.reward->land();
    const Point from = find(panel, res::group, res::total, res::picture)->worldPosition();
    CoinsService::flyCoins(*parent(), parent()->ownPoint(from), parent()->ownPoint(CoinsService::endPos),
                           won.levelCoins);
}

// ---- What the events got

void LayerLevelWin::WordTopEf() {
    constexpr float left = -410, right = 180, edge[] = {172, 214}; // a tablet has just room for both
    constexpr float half = 330, apart = 98, width = 344, highest = 550, inTwo = 0.6f;
    constexpr int mostInColumn = 7;
    const int rows = int(won.rows.size()), columns = rows > mostInColumn ? 2 : 1, high = (rows + columns - 1) / columns;
    if (rows == 0) return;
    const float size = std::min(columns > 1 ? inTwo : 1, highest / (apart * float(high)));
    const float x = std::max(middle().x + left, edge[columns - 1]);
    int row = 0;
    for (const auto& [feature, order] : won.rows) {
        const Feature& event = features::get(feature);
        const NodePtr shows = event.winRow ? event.winRow(won) : create<TicketRow>(event, won.collected(feature));
        const float column = float(row / high) - float(columns - 1) / 2, up = float(high - 1) / 2 - float(row % high);
        const Point place{x + width * size * column, half + apart * size * up};
        shows->setPosition(place);
        shows->setScale(size);
        add(shows, rowZ, series(res::event_win, order));
        CheckpointModeWinEffect(place - Point{121 * size, 0}, row++);
    }
    for (const auto& rest : {find(root, res::content), board}) // makes room for them
        rest->setPosition(rest->position() + Point{right, 0});
}

/// A spark flies to the row's picture.
void LayerLevelWin::CheckpointModeWinEffect(Point icon, int row) {
    constexpr Seconds flight = 0.7f;
    static constexpr Point from{-250, -250};
    const auto flies = [this, icon] {
        const auto spark = addGladEffect(*this, "ski/quillmoor_che_kindhearted.plist", icon + from, {0.5f, 0.5f}, 1);
        spark->setZ(effectZ);
        const auto arrives = [this, icon] {
            showOneShotLayout(*this, PartName(res::win_row_spark), icon, 45, 0)->setZ(effectZ);
        };
        spark->run(sequence({moveTo(flight, icon), call(arrives), removeSelf()}));
    };
    runDelayWine(*this, flies, 0.78333336f + 0.2f * float(row));
}

// ---- Double-coins time

void LayerLevelWin::doubleCoins() {
    const std::string file = PartName(res::double_coins);
    const auto sign = layout::load(file);
    sign->setPosition(star());
    add(sign, effectZ);
    const auto moves = nodeRunActual(sign, file, 0, 0, false);

    const auto coinsFly = [this] {
        CoinsService::lightUp(*this, effectZ);
        won.secondTime.reset(); // the counter waits for them now
        CoinsService::flyCoins(*parent(), parent()->ownPoint(worldPoint(middle())),
                               parent()->ownPoint(CoinsService::endPos), won.coins());
    };
    run(sequence({wait(1), call([moves] { moves->play(0, 110); }), wait(0.6f), call(coinsFly)}));
}

/// The sum doubles when the player can see it.
void LayerLevelWin::doubleSum() {
    constexpr Seconds grows = 0.3f;
    constexpr float larger = 1.1f;
    const auto twice = [this] { CoinSheet::showSum(panel, 2 * won.coins()); };
    find(panel, res::group, res::total)
        ->run(sequence({scaleBy(grows, larger), call(twice), scaleBy(grows, 1 / larger)}));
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
