#include "games/town/TownScreen.h"

#include <algorithm>
#include <numeric>

#include "Young/Effects.h"
#include "events/HelpPage.h"
#include "events/board/BoardPlaces.h"
#include "events/board/DiceShop.h"
#include "events/board/DiceTickets.h"
#include "events/board/Token.h"
#include "games/town/TownPopups.h"
#include "made/names/board.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/names/town.h"
#include "made/texts/town.h"
#include "player/Rewards.h"
#include "shell/HomeVisit.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

constexpr DieLook whiteDie{.faces = 6, .pictures = "dice/white_", .body = Colour::hex(0xf2f5fb), .flies = 1.09f};
constexpr Seconds hop = 0.23f, boards = 0.5f, flight = 2.4f; // on foot, and by plane

constexpr HelpPage help{
    res::town_help, {txt::town_help_tickets, txt::town_help_roll, txt::town_help_build}, "quillmoor_saf_playground"};
constexpr DiceShop shop{.layout = res::town_shop_popup,
                        .name = res::LayerTownShop,
                        .title = txt::town_shop,
                        .sound = "quillmoor_saf_playground"};

} // namespace

void LayerProcedureWashington::open(Node& home) {
    openPopup<LayerProcedureWashington>(home, 0, res::LayerDiceTown);
}

bool LayerProcedureWashington::init() {
    town::changeTickets();
    if (!DiceBoard::init(diceTown, {res::town_board, town::squares, "quillmoor_adu_archive", whiteDie, help, shop}))
        return false;
    standAt(*token, placeOf(town::square()));
    label(res::build_button, txt::town_build);
    onPress(res::build_button, sounds::confirm, [this] { build(); });
    on(town::changed, [this] { updateHealthily(); });
    updateHealthily();
    offer(0.7f, [this] {
        if (town::picksLeft() || town::isComplete()) goOn();
    });
    return true;
}

Point LayerProcedureWashington::placeOf(int number) const {
    return square(number)->position();
}

TownCounters LayerProcedureWashington::counters() const {
    return {.dice = find(panel, res::roll_button, res::price)->worldPosition(),
            .cash = find(panel, res::held)->worldPosition(),
            .prize = find(panel, res::amount)->worldPosition()};
}

void LayerProcedureWashington::updateHealthily() {
    const int built = town::built() - housesToCome, cash = town::cash() - cashToCome;
    setAmount(find(panel, res::held), cash);
    setAmount(find(panel, res::amount, res::badge), town::grandPrize() - prizeToCome);
    for (int i = 0; i < town::houses; i++) {
        find(island, series(res::house, i + 1))->setVisible(i < built);
        find(island, series(res::plot, i + 1))->setVisible(i > built);
    }
    const auto site = find(island, res::site), price = find(island, res::price);
    site->setVisible(built < town::houses);
    price->setVisible(site->visible() && !housesToCome);
    if (site->visible()) {
        constexpr Colour missing = Colour::hex(0xd0342c), enough = Colour::hex(0x7a3c00);
        constexpr Point below{0, -22};
        const int costs = town::price(built);
        standAt(*site, find(island, series(res::plot, built + 1))->position());
        price->setPosition(site->position() + below);
        setAmount(price, costs);
        find<Text>(price, "Text")->setTextColour(cash < costs ? missing : enough);
        setAmount(find(panel, res::build_button, res::price), costs);
    }
    const bool builds = !isTelling() && town::canBuild();
    button(res::build_button)->setVisible(builds);
    find(panel, res::hand)->setVisible(builds);
    showButtons(builds);
}

/// What comes next when a story has been told. The shop waits for what still flies.
void LayerProcedureWashington::goOn(Seconds shopWaits) {
    endStory();
    cashToCome = prizeToCome = housesToCome = 0;
    toCome.clear();
    standAt(*token, placeOf(town::square()));
    updateHealthily();
    const auto next = whileHere([this] { goOn(); });
    if (town::picksLeft())
        return void(openPopup<StaticReward3GiftRice>(*parent(), 0, "LayerTownPresents", counters(), next));
    if (town::isComplete()) {
        housesToCome = -town::houses; // all of them stand behind the prize, and the new town comes after it
        return showTownPrize(*parent(), next);
    }
    if (!town::dice.get() && !town::canBuild()) offer(shopWaits, [this] { openShop(); });
}

// ---- The story of a throw

void LayerProcedureWashington::roll() {
    const auto thrown = town::roll();
    if (!thrown.walks()) return goOn();
    const town::Found& found = thrown.found;
    beginStory();
    cashToCome = std::accumulate(thrown.steps.begin(), thrown.steps.end(), found.cash);
    prizeToCome = found.prize;
    if (found.goods.count) toCome = {holdBack(found.goods)};
    updateHealthily();
    tellThrow(thrown.faces, thrown.from, hop,
              {[this, thrown](int i) { step(thrown, i); }, [this, thrown] { arrive(thrown); }});
}

void LayerProcedureWashington::step(const town::Throw& thrown, int number) {
    playSoundHelp("quillmoor_pro_single");
    const int cash = thrown.steps[size_t(number)];
    const auto place = square(thrown.from + number + 1);
    tread(*place);
    showFound(*island, place->position() + overHead, plus(cash));
    cashToCome -= cash;
    updateHealthily();
}

void LayerProcedureWashington::arrive(const town::Throw& thrown) {
    if (thrown.flies()) return fly(thrown);
    after(0.15f, [this, thrown] { land(thrown); });
}

/// Over the roofs to the other end of the town, with a banner behind it; cash rains on all squares below.
void LayerProcedureWashington::fly(const town::Throw& thrown) {
    constexpr int inFront = 800;
    playSoundHelp("quillmoor_lad_most");
    const auto plane = find(island, res::airplane);
    const Point from = placeOf(town::plane), to = placeOf(town::lands), seat{0, 30}, bend{200, 150};
    setTextFloor(find<Text>(plane, res::plate, "Text"), txt::town_flight);
    plane->setPosition(from + seat);
    plane->setVisible(true);
    square(town::plane)->setVisible(false);
    token->setZ(inFront);
    const auto flies = [&](Point up) {
        return ease(Ease::sineInOut,
                    bezierTo(flight, from + up + bend, Point{to.x - bend.x, to.y + bend.y} + up, to + up));
    };
    token->run(sequence({jumpTo(boards, from + seat * 2, 40), flies(seat * 2), jumpTo(hop, to, 30)}));
    plane->run(sequence({wait(boards), call([] { playSoundHelp("quillmoor_tho_twentieth"); }), flies(seat),
                         moveBy(hop * 2, {260, 120}), hide()}));
    const int first = thrown.walks(), squares = int(thrown.steps.size()) - first;
    for (int i = 0; i < squares; i++)
        after(boards + flight * (0.15f + 0.7f * float(i) / float(squares)),
              [this, thrown, number = first + i] { step(thrown, number); });
    after(boards + flight + hop, [this, thrown] {
        square(town::plane)->setVisible(true);
        standAt(*token, placeOf(town::lands));
        land(thrown);
    });
}

void LayerProcedureWashington::land(const town::Throw& thrown) {
    const auto& found = thrown.found;
    const auto place = square(town::square());
    const auto next = whileHere([this] { goOn(); });
    if (found.byChance) {
        openPopup<LayerTownChance>(*parent(), 0, "ui_monopoly_rand_reward", found, counters(), next);
        toCome.clear();
        return;
    }
    if (found.presents) return goOn();
    if (found.cash) showFound(*island, place->position() + overHead, plus(found.cash));
    if (found.goods.count) {
        flyToPurse(*parent(), place, found.goods);
        toCome.clear(); // from now on the counter waits for what flies
    }
    goOn(found.cash || found.goods.count ? 1 : 0.1f);
}

// ---- A house

void LayerProcedureWashington::build() {
    constexpr Seconds works = 2.0833f, stands = 1.8333f;
    const auto brought = town::build();
    if (brought.empty()) return;
    toCome = holdBack(brought);
    housesToCome = 1;
    beginStory();
    updateHealthily();
    playSoundHelp("quillmoor_giv_hen");
    const auto house = find(island, series(res::house, town::built())), site = find(island, res::site);
    const auto dust = showOneShotLayout(*island, "town/works.csb", site->position(), int(works * 60), 0);
    dust->setZ(site->z() + 1);
    after(works, [this, house] {
        playSoundHelp("quillmoor_mai_export");
        housesToCome = 0;
        updateHealthily();
        house->setScale(0);
        house->run(
            sequence({scaleTo(0.2f, 1, 1.4f), scaleTo(0.14f, 1.12f, 0.8f), scaleTo(0.1f, 1, 1.05f), scaleTo(0.1f, 1)}));
    });
    tell(works + stands, [this, brought] {
        const auto next = whileHere([this] { goOn(); });
        openPopup<LayerReward3Sorry>(*parent(), 0, "LayerReward3Sorry", brought, counters(), next);
        toCome.clear();
    });
}
