#include "games/rooms/SweetHome.h"

#include "engine/core/Events.h"
#include "made/names/rooms.h"
#include "made/texts/features/decorate_home.h"

using namespace item;
namespace words = txt::decorate_home;

namespace {

constexpr const char* changed = "panda_home_changed";
constexpr int things = 30;

StarList state("panda_home_config");

} // namespace

const Counter home::sweetHomeTickets{{state, {.first = 2}}, changed};

namespace {

const StarNumber number(state, {.least = 1, .most = things + 1, .first = 1}); // of the thing on the board
const StarNumber lessons(state, {.most = 9, .stays = true});
const StarNumber taken(state, {.most = 1, .times = BoxedHome::packCount, .stays = true});
const StarNumber unused(state, {});
const StarNumber chapterNow(state, {.most = BoxedHome::mostChapters});
const StarNumber found(state, {.most = things});
const StarNumber foundToo(state, {.most = things});                                // always the same
const StarNumber placed(state, {.least = -1, .most = 5, .first = -1, .times = 2}); // the picture's lower left cell
const StarNumber covered(state, {.most = 1, .first = 1, .times = BoxedHome::mostCells});

/// The first one is sold.
const BoxedHome::Packs& itsPacks() {
    static const BoxedHome::Packs all{
        {{coins, 20'000}, {item::pandaHome, 1}, {lightning, 2}},
        {{item::pandaHome, 10}, {coins, 2'000}, {dice, 1}},
        {{coins, 3'000}, {wand, 2}, {undo, 2}},
    };
    return all;
}

const std::vector<BoxedHome::Room> house{
    {.name = words::sweet_home,
     .firstPiece = words::home_cushion,
     .praise = words::home_complete,
     .layout = res::sweet_house,
     .layer = res::LayerSweetHouse,
     .hidden = "panda_home/thing_%02d.png",
     .own = "panda_home/thing_%02d.png",
     .boards = {{2, "1"},
                {2, "1 1"},
                {3, "111"},
                {3, "11 10"},
                {4, "010 111"},
                {4, "111 111"},
                {5, "111 111 010"},
                {5, "11 11 10"},
                {4, "111 010"},
                {4, "1 1 1"},
                {5, "11 11 11"},
                {5, "111 101"},
                {6, "1111 1111 0100"},
                {6, "111 111 111"},
                {4, "111 011 001"},
                {4, "11 11"},
                {5, "010 010 111"},
                {5, "110 110 001"},
                {6, "111 100 110"},
                {6, "101 111 010"},
                {6, "111 111 001"},
                {6, "1111 1001 1111"},
                {6, "11111 10101"},
                {5, "110 111"},
                {6, "11111 01110"},
                {5, "1111 1001"},
                {6, "111 010 111"},
                {6, "010 110 011"},
                {6, "010 010 111 111"},
                {6, "01010 01010 11111"}},
     .chapters = {{7, {{coins, 20'000}, {undo, 5}, {lightning, 1}, {fiveCards, 1}}, words::first_evening},
                  {7, {{coins, 20'000}, {item::pandaHome, 2}, {wand, 1}, {joker, 1}}, words::dinner_time},
                  {8, {{coins, 30'000}, {undo, 5}, {dice, 1}, {fiveCards, 1}}, words::sweet_dreams},
                  {8, {{coins, 30'000}, {item::pandaHome, 2}, {twoJokers, 1}, {joker, 1}}, words::garden_party}},
     .prize = {{coins, 100'000}, {undo, 5}, {fiveCards, 3}}},
};

struct SweetHome : BoxedHome {
    SweetHome()
        : BoxedHome(::pandaHome, ::changed,
                    {home::sweetHomeTickets.number, lessons, taken, chapterNow, ::found, placed, covered}, house,
                    itsPacks()) {}

    int wide() const { return int(rowsOf(board()).front().size()); }
    int high() const { return int(rowsOf(board()).size()); }

    std::vector<Cell> places() const override {
        std::vector<Cell> all;
        for (int row = 0; row + high() <= side(); row++)
            for (int column = 0; column + wide() <= side(); column++) all.push_back({row, column});
        return all;
    }
    Cell corner(Cell place) const override { return place; }
    engine::Point middleAt(Cell place) const override {
        return {(float(place.column) + float(wide()) / 2) / float(side()),
                (float(place.row) + float(high()) / 2) / float(side())};
    }

    /// The first box always has some.
    int boxesWithCoins() const override {
        constexpr int firstBox = 2;
        return lesson() == firstBox ? 100 : 14;
    }

    void movedIn(const Found&) const override {
        number.change(1);
        foundToo.change(1);
    }
};
const SweetHome itself;

} // namespace

namespace home {

const BoxedHome& sweetHome = itself;

void beginSweetHome() {
    state.reset();
}
std::vector<Item> sweetHomePack() {
    return itsPacks().front();
}

void beginSweetHomeAnew() {
    if (!sweetHome.isComplete()) return;
    for (const StarNumber* each : {&number, &chapterNow, &found, &foundToo, &placed, &covered}) each->reset();
    engine::events::post(changed);
}

} // namespace home
