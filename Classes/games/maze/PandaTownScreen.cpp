#include "games/maze/PandaTownScreen.h"

#include "Young/Effects.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Widgets.h"
#include "events/RewardPopup.h"
#include "events/board/GrandPrize.h"
#include "games/maze/PandaMaze.h"
#include "games/maze/PandaTown.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/maze.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/features/panda_maze.h"
#include "made/texts/general.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
namespace words = txt::panda_maze;

namespace {

const GuideProgress known{maze::lesson, maze::setLesson};
constexpr GuideStep itsButton{}; // the hand says it all
constexpr GuideStep itsCandy{.text = words::more_candy, .turn = 180, .hand = {0, -110}, .reach = anywhere};

/// The last house of a street stands: a chest comes ...
class StreetChest : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> opened) {
        constexpr Seconds hops = 0.5f, opens = 2.0833f, shines = 0.2667f, seen = 1;
        if (!Popup::init(res::chest_box, {.dim = 220})) return false;
        const auto chest = find<Figure>(panel, res::reward_chest);
        chest->play("hops", false);
        after(hops, [] { playSoundHelp("quillmoor_can_grandma"); });
        after(opens, [chest] { chest->play("opens", false); });
        after(opens + shines, [] { playSoundHelp(sounds::rewards); });
        tell(opens + shines + seen, [this, opened = std::move(opened)] {
            playSoundHelp(sounds::itemsFly);
            close(opened);
        });
        return true;
    }
};

/// ... and this was in it.
class StreetPrize : public RewardPopup {
public:
    using RewardPopup::init;
    bool init(std::vector<Item> won, std::function<void()> then) {
        if (!RewardPopup::init(PartName(res::street_done), std::move(won), {.then = std::move(then)}, {.dim = 220}))
            return false;
        title(words::hooray);
        label(res::action_button, words::collect);
        onPress(res::action_button, sounds::confirm, [this] { fly(0.2f); });
        tiles = addRewards(find(panel, res::holder), goods, int(goods.size()));
        return true;
    }
};

/// The thirtieth house stands: the town says so before its grand prize and after it.
class TownStands : public Popup {
public:
    using Popup::init;
    bool init(Words head, Words message, std::function<void()> then) {
        if (!Popup::init(res::all_built, {.dim = 220})) return false;
        title(head);
        setTextFloor(text(res::message), message, 2);
        label(res::action_button, txt::ok);
        const auto prize = find(panel, res::amount);
        prize->setVisible(false);
        text(res::message)->setPosition((text(res::message)->position() + prize->position()) * 0.5f);
        onPress(res::action_button, [this, then = std::move(then)] { close(then); });
        return true;
    }
};

} // namespace

bool AirconditionerPandaDoorBuild::init() {
    if (!EventLayer::init(pandaMaze, res::panda_town)) return false;
    title(words::panda_town);
    label(res::action_button, words::build);
    if (isNarrow()) makeRoom();
    onPress(res::action_button, nullptr, [this] { build(); });
    on(features::countedBy(item::candy)->changed(), [this] { updateHealthily(); });
    updateHealthily();
    showStreets();
    after(0.5f, [this] { maze::houses() == maze::allHouses ? celebrate() : teach(); });
    return true;
}

/// On a tablet the street is narrower.
void AirconditionerPandaDoorBuild::makeRoom() {
    constexpr float foot = 0.78f, aside = -90;
    find(panel, "land")->setScale(float(designWidth) / 1280, 1);
    const auto chests = find(panel, res::found);
    chests->setScale(foot);
    chests->setPosition(chests->position() + Point{aside, 0});
}

NodePtr AirconditionerPandaDoorBuild::house(int which) const {
    return find(panel, "land", series(res::house, which + 1));
}

void AirconditionerPandaDoorBuild::updateHealthily() {
    setAmount(find(panel, res::held), maze::candy());
    const int costs = maze::housePrice();
    const auto builds = button(res::action_button);
    builds->setVisible(costs > 0);
    builds->setBright(maze::candy() >= costs);
    setAmount(find(builds, res::price), costs);
}

void AirconditionerPandaDoorBuild::showStreets() {
    const int stand = maze::houses();
    find<LoadingBar>(panel, res::progress, res::bar)->setPercent(100.f * float(stand) / maze::allHouses);
    setTextFloor(text(res::progress, res::tally), outOf(stand, maze::allHouses));
    for (int i = 0; i < maze::allHouses; i++) {
        find(house(i), res::picture)->setVisible(i < stand);
        find(house(i), res::plan)->setVisible(i > stand);
    }
    const auto site = find(panel, "land", res::site);
    site->setVisible(stand < maze::allHouses);
    if (stand < maze::allHouses) {
        site->setPosition(house(stand)->position());
        site->setScale(house(stand)->scale().x);
        site->setZ(house(stand)->z());
    }
    const auto now = maze::streetOf(stand);
    setTextFloor(text(res::found, "Text"), {words::street, now.number + 1});
    for (int i = 0; i < maze::streets; i++) {
        const auto chest = find(panel, res::found, series(res::street_chest, i + 1));
        const bool done = i < now.number || stand == maze::allHouses, next = !done && i == now.number;
        find(chest, res::picture)->setOpacity(next ? 255 : done ? 190 : 110);
        find(chest, res::picture)->setScale(next ? 1 : 0.82f);
        find(chest, res::light)->setVisible(next);
        find(chest, res::tick)->setVisible(done);
        find(chest, res::badge)->setVisible(next);
        if (next) setTextFloor(find<Text>(chest, res::badge, "Text"), outOf(stand - now.first, now.size));
    }
}

void AirconditionerPandaDoorBuild::build() {
    constexpr Seconds builds = 1.333f;
    const int next = maze::houses();
    const auto [done, goods] = maze::build();
    if (!done) return hint(getStringById(words::more_candy));
    playSoundHelp("quillmoor_bet_login");
    showStreets();
    raise(next);
    const bool all = maze::houses() == maze::allHouses;
    toCome = holdBack(goods);
    if (all) toCome.push_back(holdBack({item::coins, maze::grandPrize}));
    tell(builds, [this, won = goods, all] {
        if (won.empty()) return teach();
        const auto then = whileHere([this, all] {
            if (all) celebrate();
        });
        openPopup<StreetChest>(*parent(), 0, "LayerPandaMazeChestRewardBox", whileHere([this, won, then] {
            openPopup<StreetPrize>(*parent(), 0, "LayerPandaMazeBuildComplete", won, then);
            toCome.erase(toCome.begin(), toCome.begin() + int(won.size()));
        }));
    });
}

void AirconditionerPandaDoorBuild::raise(int which) {
    constexpr Seconds grows = 1 / 3.f;
    const auto built = find(house(which), res::picture);
    const Point full = built->scale();
    built->setScale(full.x * 1.1f, 0);
    built->run(sequence(
        {ease(Ease::backOut, scaleTo(grows, full.x, full.y)), call([] { playSoundHelp("quillmoor_sup_meeting"); })}));
    addGladEffect(*house(which), "maze/dust.plist", {0, 0}, {0.5f, 0.5f}, 1);
}

void AirconditionerPandaDoorBuild::celebrate() {
    constexpr const char* name = "LayerPandaMazeBuildFoundAll";
    beginStory();
    const auto leaves = whileHere([this] {
        endStory();
        close();
    });
    const auto again = [&over = *parent(), leaves] {
        openPopup<TownStands>(over, 0, name, words::panda_town, words::town_again, [leaves] {
            maze::beginNewTown();
            leaves();
        });
    };
    openPopup<TownStands>(*parent(), 0, name, txt::all_built, words::town_stands, whileHere([this, again] {
        const GrandPrize prize{.name = name,
                               .layout = res::all_built,
                               .title = words::grand_prize,
                               .message = words::town_thanks,
                               .button = words::collect,
                               .coins = maze::grandPrize,
                               .counts = false,
                               .flies = 0.5f,
                               .sound = sounds::popupOpens};
        showGrandPrize(*parent(), prize, again);
        toCome.clear();
    }));
}

void AirconditionerPandaDoorBuild::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide) return;
    if (guide->tryShow(known, 8, itsButton, {button(res::action_button)}, [this] { teach(); })) return;
    guide->tryShow(known, 9, itsCandy, {find(panel, res::held)}, [] {});
}
