#include "player/CoinsService.h"

#include <algorithm>

#include "Young/Effects.h"
#include "Young/Random.h"
#include "Young/Settings.h"
#include "Young/Sound.h"
#include "engine/core/Events.h"
#include "engine/layout/Layout.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "player/ShownLater.h"
#include "shell/Find.h"
#include "shell/Popup.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/Thumb.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

namespace {
constexpr int welcomeGift = 5000;
const StoredNumber balance("gold_count", welcomeGift, {0, unlimited.most});
} // namespace

// ---- the balance

int CoinsService::count() {
    return balance.get();
}

void CoinsService::CompileCount(int by) {
    balance.change(by);
    events::post(changed);
}

bool CoinsService::pay(int price) {
    if (count() < price) {
        events::post("show_coins_store");
        return false;
    }
    if (price > 0 && Thumb::tooSoon()) return false;
    CompileCount(-price);
    return true;
}

int CoinsService::shown() {
    return ShownLater::landed(count(), changed);
}

// ---- coins that fly

void CoinsService::showDictionariesCoinsEffect(Node& parent, Point from, Point to, int amount) {
    const int before = count();
    CompileCount(amount);
    flyCoins(parent, from, to, count() - before);
}

void CoinsService::flyCoins(Node& parent, Point from, Point to, int amount) {
    constexpr int coins = 12, z = 11;
    constexpr Seconds flight = 1.5f, interval = 0.04f, unrest = 0.02f, rest = 0.1f;
    const auto lands = [](const std::shared_ptr<ShownLater>& hold) { return call([hold] { hold->land(); }); };

    playSoundHelp("quillmoor_imp_writingbrush");
    const std::string file = PartName(res::flying_coin);
    Seconds last = 0;
    for (int i = 0; i < coins; i++) {
        const auto coin = layout::load(file);
        coin->setRotation(float(chance::below(360)));
        coin->setPosition(from);
        parent.add(coin, z, file);

        const Seconds delay = float(i) * interval + float(chance::below(3)) * unrest;
        last = std::max(last, delay);
        const Point bend = SilentlyControlPoint(from, to), bend2 = SilentlyControlPoint(from, to);
        const auto spins = [coin = coin.get(), file] { nodeRunActual(coin->shared_from_this(), file, 0, 11, true); };
        coin->run(sequence({show(), wait(delay), call(spins), bezierTo(flight, bend, bend2, to),
                            lands(shownLater(changed, amount / coins)),
                            call([] { playSoundHelp("quillmoor_rea_dead"); }), removeSelf()}));
    }
    const auto rests = create<Node>();
    parent.add(rests, 0);
    rests->run(sequence({wait(last + rest + flight), lands(shownLater(changed, amount % coins)), removeSelf()}));
    events::post(changed); // what has just taken off isn't shown any more
}

Point CoinsService::comeToLight(Node& over) {
    const auto counter = boundLast.lock();
    const auto isOn = [&](const Node* popup) { return counter && counter->standsOn(popup); };
    // An event has its tickets or its clock where home has its purse, and keeps some room for that. A page above it may
    // close while the coins still fly: the lowest room is free on both.
    const Popup* front = nullptr;
    NodePtr room;
    for (const auto& part : over.children()) {
        const auto* popup = dynamic_cast<Popup*>(part.get());
        if (!popup) continue;
        front = popup;
        if (isOn(popup))
            room = nullptr;
        else if (const auto its = partBelow(bodyOf(part), {res::content, res::board, "purse"});
                 its && (!room || its->worldPosition().y < room->worldPosition().y))
            room = its;
    }
    if (!front || isOn(front)) return endPos;
    const Point place = room ? room->worldPosition() : endPos;
    lightUp(over, front->z() + 1, place);
    return place;
}

void CoinsService::lightUp(Node& over, int z, Point place) {
    constexpr Seconds flight = 2.6f;
    const auto shines = [](Node& twin) {
        twin.stopActions();
        twin.setOpacity(255);
        twin.run(sequence({wait(flight), call([&twin] { stopShining(twin, boundLast.lock()); })}));
    };
    if (const auto already = lit.lock(); already && already->parent() == &over) return shines(*already);
    const auto twin = layout::load(PartName(res::coin_counter));
    lit = twin;
    const std::weak_ptr<Node> bound = boundLast;
    const Point before = endPos;
    over.add(twin, z, "purse_in_front");
    create<CoinsService>()->setRootWell(twin, *twin, true);
    find(twin, res::counter_button)->stopListening();
    twin->setPosition(twin->position() + over.ownPoint(place) - over.ownPoint(endPos));
    endPos = before;
    boundLast = bound;
    // The next screen has its own counters there. Only coins on their way still find their purse.
    twin->on(Popup::anotherOpens, [&over, twin = twin.get()] {
        if (!over.child(PartName(res::flying_coin))) stopShining(*twin, nullptr);
    });
    shines(*twin);
}

Point CoinsService::SilentlyControlPoint(Point from, Point to) {
    return ItemService::getControlTelephoneUp(from, to);
}

// ---- the counter

void CoinsService::setRootWell(const NodePtr& root, Node& parent, bool themed) {
    root->setScale(1.1f);
    nodeRunActual(root, PartName(res::coin_counter), 0, 0, false);
    parent.add(shared_from_this());

    const auto plus = find<Button>(root, res::counter_button);
    plus->onPress([] { events::post("show_coins_store"); });
    label = find<Text>(plus, "Text");
    if (themed) {
        UiThemeSkins::updateButtonRestrictionCountWashroom(plus);
        UiThemeSkins::RoosterManagerCoinsCountTheme(label);
    }
    updateHealthily();
    constexpr Point coin{-84, 0};
    endBefore = endPos;
    boundBefore = boundLast;
    its = root;
    endPos = root->worldPoint(coin);
    boundLast = root;
    for (const char* const news : {changed, "lang_changed"}) on(news, [this] { updateHealthily(); });
}

/// Coins fly to the counter below again.
CoinsService::~CoinsService() {
    if (its.owner_before(boundLast) || boundLast.owner_before(its) || boundBefore.expired()) return;
    endPos = endBefore;
    boundLast = boundBefore;
}

void CoinsService::updateHealthily() {
    if (label) setTextFloor(label, TextTable::getWindowsString(shown()));
}
