#include "passes/tournament/TournamentScreen.h"

#include "engine/core/Events.h"
#include "events/EventCountdown.h"
#include "made/names/shell.h"
#include "made/names/tournament.h"
#include "made/texts/general.h"
#include "made/texts/mail.h"
#include "made/texts/tournament.h"
#include "passes/tournament/Tournament.h"
#include "player/Rewards.h"
#include "shell/HomeVisit.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr int rows = 30;

void showPlace(const NodePtr& row, int place) {
    constexpr Colour ink{56, 85, 119};
    const bool own = place == Tournament::MethodUserCurrentRank();
    const auto words = [&](int part, const std::string& what) {
        const auto text = find<Text>(row, part);
        setTextFloor(text, what);
        if (part != res::place) text->setTextColour(own ? white : ink);
    };
    find(row, res::selected)->setVisible(own);
    words(res::place, std::to_string(place + 1));
    words(res::player_name, Tournament::getName(place));
    words(res::amount, std::to_string(Tournament::getRecordset(place)));
    const int coins = Tournament::getKeepCoins(place);
    find(row, res::price)->setVisible(coins > 0);
    setAmount(find(row, res::price), coins);
}

} // namespace

void PurposeTournamentQualifier::open(Node& home) {
    openPopup<PurposeTournamentQualifier>(home, 0, res::LayerStarTournament);
}

bool PurposeTournamentQualifier::init() {
    if (!EventLayer::init(tournament, res::tournament_layer)) return false;
    label(res::action_button, txt::play);
    onPress(res::action_button, [this] { close([] { HomeVisit::showEast(ELayers::playLevel); }); });
    const auto all = find(panel, res::group);
    board = find<ScrollView>(all, res::scroll);
    own = find(all, res::own_row);
    fitToTablet(*all);
    const auto name = find(panel, res::title_board);
    name->setPosition(all->position().x, name->position().y);

    setTextFloor(find<Text>(all, res::message, "Text"), txt::no_place_yet, 3);
    board->onScroll([this] { checkRandomBottomUserFireplace(); });
    everySecond([this] { showPlaces(); });
    return true;
}

/// The others go on winning stars, also while the phone sleeps.
void PurposeTournamentQualifier::showPlaces() {
    const bool there = Tournament::hasPlace();
    find(panel, res::group, res::message)->setVisible(!there);
    board->setVisible(there);
    own->setVisible(false);
    if (!there) return;
    for (int place = 0; place < rows; place++) showPlace(row(place), place);
    showPlace(own, Tournament::MethodUserCurrentRank());
    checkRandomBottomUserFireplace();
}

/// The board makes room for the winner's step.
void PurposeTournamentQualifier::fitToTablet(Node& all) const {
    constexpr float step = 390, width = 860;
    const float room = float(designWidth) - step;
    if (room >= width) return;
    all.setScale(room / width);
    all.setPosition(room / 2 - float(layoutShift()), all.position().y);
}

NodePtr PurposeTournamentQualifier::row(int place) const {
    return find(board->inner(), series(res::part, place + 1));
}

/// Below the player's own row, where it stands at the foot, nobody looks for it.
void PurposeTournamentQualifier::checkRandomBottomUserFireplace() {
    constexpr float foot = 90;
    if (!Tournament::hasPlace()) return;
    const float height = board->innerPosition().y + row(Tournament::MethodUserCurrentRank())->position().y;
    own->setVisible(height < foot || height > board->size().height);
}

bool LayerDifficultStart::init() {
    if (!Popup::init("eulerian/file/medi_feature.csb")) return false;
    Tournament::heard();
    title(txt::star_tournament);
    constexpr Words steps[] = {txt::tournament_levels, txt::tournament_stars, txt::tournament_prizes};
    for (int i = 0; i < int(std::size(steps)); i++)
        setTextFloor(text(series(res::part, i + 1), "Text"), steps[i], i ? 2 : 1);
    countDown(*this, find(panel, res::countdown), [] { return tournament.left(); });
    label(res::action_button, txt::play);
    onPress(res::action_button, [this] { close([] { HomeVisit::showEast(ELayers::starTournament); }); });
    return true;
}
