#include "games/dream/DreamScreen.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Widgets.h"
#include "events/RewardShow.h"
#include "events/board/BoardPlaces.h"
#include "events/board/DiceTickets.h"
#include "events/board/Token.h"
#include "guide/Guide.h"
#include "made/names/board.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/town.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/HomeVisit.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr DieLook purpleDie{.faces = 6, .pictures = "dice/dream_", .body = Colour::hex(0x7a44cc)};
constexpr Seconds hop = 0.2f, coinFlies = 1;

constexpr GuideStep itsChests{.text = txt::dream_coins_hint, .hand = {0, 90}, .reach = anywhere};
constexpr GuideStep itsShop{.text = txt::dream_shop_hint, .lines = 1, .turn = 180, .hand = {0, -90}, .reach = anywhere};

/// It fills the chests, or grows the board's prize.
bool isForBoard(GameItem thing) {
    return thing == item::coinBag || thing == item::bigCoinBag || thing == item::dreamBonus;
}

} // namespace

void GameDreamDead::open(Node& home) {
    openPopup<GameDreamDead>(home, 0, res::LayerDreamDash);
}

void GameDreamDead::thank(Node& scene, const Product& pack) {
    const int more = dream::takeBonusDice();
    showPurchase(scene, pack, [&scene, more] {
        if (more) openPopup<LayerDreamPresent>(scene, 0, "LayerDreamPresent", txt::dream_first_pack, more);
    });
}

bool GameDreamDead::init() {
    const int present = dream::arrive();
    if (!DiceBoard::init(
            dreamDash, {res::dream_board, dream::squares, "quillmoor_unk_rainy", purpleDie, dream::help, dream::shop}))
        return false;
    layBoard();
    dream::wiggle(*button(res::shop_button), 5, 5);

    onPress(res::close_button, sounds::confirm, [this] { close([] { HomeVisit::showEast(ELayers::dreamLevels); }); });
    on(dream::changed, [this] { updateHealthily(); });
    everySecond([this] {
        showGift();
        showHand();
    });
    goOn();
    if (dream::bannerFlies()) flyBanner();
    if (present) {
        toCome = {holdBack({item::dreamDice, present})};
        tell(0.6f, [this, present] {
            openPopup<LayerDreamPresent>(*parent(), 0, "LayerDreamPresent", txt::dream_present, present);
            toCome.clear();
        });
    } else {
        after(0.7f, [this] { teach(); });
    }
    return true;
}

DreamCounters GameDreamDead::counters() const {
    return {.dice = find(panel, res::roll_button, res::price)->worldPosition(),
            .prize = find(panel, res::grand_chest)->worldPosition()};
}

/// What lies on the pillows stays there for the whole board, and so does its light.
void GameDreamDead::layBoard() {
    constexpr float small = 0.52f;
    const auto behind = find(root, res::dimmer);
    for (const auto& sky : behind->children())
        if (const auto picture = std::dynamic_pointer_cast<Sprite>(sky))
            picture->setPicture(format("dream/sky_%d.jpg", dream::board() + 1));
    for (int i = 0; i < dream::squares; i++) {
        const auto place = square(i);
        const Item thing = i == dream::timeGift().square ? Item{item::coins, 0} : dream::at(i);
        const char* const look = i == 0 ? "start" : thing.count ? "thing" : i % 2 ? "plain" : "other";
        find<Sprite>(place)->setPicture("dream/square_" + std::string(look) + ".png");
        standAt(*place, place->position());
        const auto icon = thing.count ? ItemService::getNode(thing.item, thing.count, 0, false) : nullptr;
        if (!icon) continue;
        find(icon, "Text")->setVisible(false);
        icon->setScale(small);
        find(place, res::holder)->add(icon);
    }
}

void GameDreamDead::updateHealthily() {
    setTextFloor(find<Text>(panel, res::held, "Text"), diceTickets.tally(dream::tickets()));
    setTextFloor(find<Text>(panel, res::grand_chest, res::badge, "Text"), plus(shown.prize));
    const auto bar = find(island, res::progress);
    find<LoadingBar>(bar, res::bar)->setPercent(100.f * float(shown.coins) / float(shown.chest * dream::chests));
    setTextFloor(find<Text>(bar, res::tally), outOf(shown.coins, shown.chest * (shown.opened + 1)));
    for (int i = 0; i < dream::chests; i++)
        find(bar, series(res::street_chest, i + 1), res::tick)->setVisible(i < shown.opened);
    showButtons();
    showHand();
}

/// At first, to the button that throws; but a lesson has a hand of its own.
void GameDreamDead::showHand() {
    constexpr int known = 2; // throws
    const bool learns = LayerGuide::instance && LayerGuide::instance->visible();
    const bool rolls = button(res::roll_button)->visible() && !isTelling();
    find(panel, res::hand)->setVisible(rolls && !learns && dream::throws() <= known);
}

void GameDreamDead::showGift() {
    const auto gift = find(island, res::time_gift);
    const auto [place, seconds] = dream::timeGift();
    gift->setVisible(place >= 0 && !isTelling());
    if (place < 0) return;
    gift->setPosition(square(place)->position());
    setTextFloor(find<Text>(gift, res::countdown, "Text"), getTimeCreationShort(seconds));
}

void GameDreamDead::flyBanner() {
    constexpr Seconds flight = 11;
    const auto banner = find(panel, res::flying_banner);
    setTextFloor(find<Text>(banner, res::plate, "Text"), txt::dream_banner, 2);
    const float way = float(designWidth) + 1100;
    playSoundHelp("quillmoor_lad_most");
    banner->run(sequence({show(), moveBy(flight, {way, 40}), hide()}));
}

/// What comes next when a story has been told.
void GameDreamDead::goOn() {
    endStory();
    toCome.clear();
    shown = {dream::coins(), dream::chestCoins(), dream::opened(), dream::prize()};
    const auto place = square(dream::square());
    standAt(*token, place->position());
    token->setZ(place->z() + 1);
    updateHealthily();
    showGift();
}

/// After the first throw, what it has brought.
void GameDreamDead::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide || hides(*this) || !dream::throws() || dream::knowsChests()) return;
    dream::learnChests();
    const auto next = [this, guide] { guide->showGrantGuide(itsShop, {button(res::shop_button)}, [] {}); };
    guide->showGrantGuide(itsChests, {find(island, res::progress)}, next);
    showHand();
}

// ---- The story of a throw

void GameDreamDead::roll() {
    const auto thrown = dream::roll();
    if (!thrown.walks()) return openShop();
    beginStory();
    toCome = {isForBoard(thrown.lay.item) ? nullptr : holdBack(thrown.found)};
    std::ranges::copy(holdBack(thrown.chest), std::back_inserter(toCome));
    for (const int prize : {thrown.boardPrize, thrown.grandPrize}) toCome.push_back(holdBack({item::coins, prize}));
    updateHealthily();
    tellThrow(thrown.faces, thrown.from, hop,
              {[this, thrown](int i) { step(thrown, i); },
               [this, thrown] { after(coinFlies, [this, thrown] { land(thrown); }); }});
}

void GameDreamDead::step(const dream::Throw& thrown, int number) {
    playSoundHelp("quillmoor_pro_single");
    const auto place = square(thrown.from + number + 1);
    token->setZ(place->z() + 1);
    tread(*place);
    fillChests(place->position() + overHead, thrown.steps[size_t(number)]);
}

/// A coin flies to where their bar ends, which fills as it lands.
void GameDreamDead::fillChests(Point from, int coins) {
    constexpr int inFront = 900;
    constexpr float high = 110;
    showFound(*island, from, plus(coins));
    const auto bar = find(island, res::progress);
    const auto filled = find<LoadingBar>(bar, res::bar);
    const Point end{(filled->percent() / 100 - 0.5f) * filled->size().width, 0};
    const auto coin = create<Sprite>("ui/coin.png");
    coin->setPosition(from + Point{0, 50});
    coin->setScale(0.8f);
    island->add(coin, inFront);
    const auto lands = [this, bar, coins] {
        if (isTelling()) shown.coins += coins; // else they are counted already
        updateHealthily();
        bar->run(sequence({scaleTo(0.06f, 1.06f), scaleTo(0.12f, 1)}));
    };
    coin->run(sequence({together({jumpTo(coinFlies, bar->position() + end, high), scaleTo(coinFlies, 0.4f)}),
                        call(lands), removeSelf()}));
}

void GameDreamDead::land(const dream::Throw& thrown) {
    const auto [lay, found] = std::pair{thrown.lay.item, thrown.found};
    if (!found.count) return reward(thrown);
    const auto place = square(thrown.from + thrown.walks());
    const auto next = whileHere([this, thrown] { reward(thrown); });
    playSoundHelp("quillmoor_lan_shopping");
    if (lay == item::wildcard || lay == item::timeGift) { // a surprise
        showGift();
        const char* sound = lay == item::wildcard ? "quillmoor_unk_rainy" : sounds::popupOpens;
        showRewards(*parent(), {found}, {.then = next, .sound = sound});
        return toCome.front().reset();
    }
    if (lay == item::coinBag || lay == item::bigCoinBag) {
        fillChests(place->position() + overHead, found.count);
        return after(coinFlies + 0.1f, next);
    }
    if (lay == item::dreamBonus) {
        shown.prize += found.count;
        flyTo(*parent(), place, found, counters().prize);
    } else {
        flyTo(*parent(), place, found, lay == item::dreamDice ? counters().dice : placeOf(found.item));
        toCome.front().reset(); // from now on the counter waits for what flies
    }
    updateHealthily();
    next();
}

/// A chest is full, or the whole board is done.
void GameDreamDead::reward(const dream::Throw& thrown) {
    const auto next = whileHere([this] {
        goOn();
        teach();
    });
    if (thrown.boardPrize) {
        toCome = {toCome.back()}; // the way tells of it
        const auto leaves = whileHere([this] { close([] { HomeVisit::showEast(ELayers::dreamLevels); }); });
        auto prize = dream::prizeOf("LayerDreamPrize", txt::dream_prize, thrown.boardPrize);
        prize.bonus = thrown.bonus;
        prize.flies = 2.5f;
        showGrandPrize(*parent(), prize, leaves);
    } else if (!thrown.chest.empty()) {
        const Words chest = shown.opened ? txt::dream_second_chest : txt::dream_first_chest;
        openPopup<LayerDreamChest>(*parent(), 0, "LayerDreamChest", chest, thrown.chest, counters(), next);
        toCome.clear();
    } else {
        next();
        if (!dream::dice.get()) offer(0.4f, [this] { openShop(); });
    }
}
