#include "cards/hud/LevelHud.h"

#include <algorithm>

#include "Young/Sound.h"
#include "engine/core/Events.h"
#include "engine/layout/Layout.h"
#include "made/names/hud.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "player/CoinsService.h"
#include "shell/Parts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr int firstLevelWithStreaks = 3; // and with jokers to buy

/// A new button or counter on its part of the layout.
template <class T, class... Values>
std::shared_ptr<T> bound(const NodePtr& root, Node& hud, Values&&... values) {
    const auto made = create<T>();
    made->setRootWell(root, hud, std::forward<Values>(values)...);
    return made;
}

} // namespace

bool LayerLevelHud::init(const std::shared_ptr<LayerCardTable>& table) {
    played = table;
    bindSides();
    addTickets();
    if (rules().levelNumber() < firstLevelWithStreaks) {
        streakBar->root->setVisible(false);
        jokerItem->root->setVisible(false);
    }
    table->keyCounter = keyCounter->key;
    table->streakBar = streakBar->root;
    table->tell(shared_from_this(), [this](const Happening& h) { hear(h); });
    resetHud();

    on("update_language", [this] {
        for (LevelButton* const button : buttons()) button->updateHealthily();
    });
    everyFrame([this](Seconds) {
        const bool taps = !rules().isForbid();
        for (LevelButton* const button : buttons()) button->setEnabled(taps);
        settings->setEnabled(taps);
    });
    return true;
}

void LayerLevelHud::bindSides() {
    const float shift = float(layoutShift());
    const auto root = layout::load("level/must_opinion.csb");
    add(root);
    const auto left = find(root, res::left_side);
    right = find(root, res::right_side);
    root->setPosition(shift, 0);
    left->setPosition(-shift, 0);
    right->setPosition(shift, 0);

    // On a short screen the buttons make room for the stock and the waste.
    if (isNarrow()) {
        const auto fiveCards = find(left, res::five_cards), undo = find(right, res::undo);
        fiveCards->setPosition(fiveCards->position() - Point{100, 0});
        undo->setPosition(undo->position() + Point{120, 0});
    }

    bound<CoinsService>(find(left, res::coins), *this, true);
    keyCounter = bound<NodeUIExtraCake>(find(root, res::keys), *this, rules().data().DecideCount());
    starBar = bound<ItemStarNine>(find(left, res::star_bar), *this, rules().data().starScores);
    undoItem = bound<ItemGameLate>(find(right, res::undo), *this);
    addCardsItem = bound<NetworkGameAdd5>(find(left, res::five_cards), *this);
    endLevelItem = bound<ItemEndChess>(find(left, res::end_button), *this);
    streakBar = bound<FoundGameStreaks>(find(right, res::streak), *this);
    jokerItem = bound<ItemInspectorWild>(find(right, res::joker), *this);

    settings = find<Button>(right, res::settings_button);
    find(settings, "Image")->setScale(1.25f);
    settings->onPress([this] {
        playSoundHelp(sounds::confirm);
        if (parts().settings) parts().settings(*this, true);
    });
}

void LayerLevelHud::addTickets() {
    constexpr Point top{1220, 575};
    constexpr float apart = 75, lowest = 200; // above the joker
    std::vector<FeatureId> events;
    for (int id = 0; id < tokenFeatures; id++)
        if (features::get(FeatureId(id)).left() > 0) events.push_back(FeatureId(id));
    const float size = std::min(1.f, (top.y - lowest) / (apart * std::max(1.f, float(events.size()) - 1)));
    int above = 0;
    for (const FeatureId event : events) {
        const auto counter = tickets[size_t(event)] = create<TicketCounter>(event);
        counter->setPosition(top - Point{0, apart * size * float(above++)});
        counter->setScale(size);
        right->add(counter);
    }
}

void LayerLevelHud::hear(const Happening& h) {
    const auto placeOf = [&](int card) { return played.lock()->card(card).worldPosition(); };
    switch (h.what) {
        case What::starts:
            resetHud();
            break;
        case What::deals:
            showKeys();
            break;
        case What::keyArrives:
            keyCounter->PolygonKeyCount(h.number);
            break;
        case What::streakMark:
            streakBar->ImageFoward(rules().streak);
            break;
        case What::streak:
            streakBar->updateHealthily(rules().streak);
            break;
        case What::streakPays:
            streakBar->SockReward();
            if (rules().streak.reward() == StreakRow::Reward::coins)
                flyCoins(streakBar->root->worldPosition(), StreakRow::coins * h.number);
            break;
        case What::coinBag:
            flyCoins(placeOf(h.card), h.number);
            break;
        case What::token:
            if (const auto& counter = tickets[size_t(h.other)]) counter->addAdd_in(placeOf(h.card), h.number);
            break;
        case What::wins:
            holdBonus(h.number);
            break;
        case What::bonus:
            after(h.seconds, [this, coins = h.number] { holdBonus(bonusLeft - coins); });
            break;
        case What::noMoves:
            if (jokerItem->root->visible()) jokerItem->jump();
            break;
        default:
            break;
    }
    showButtons();
}

void LayerLevelHud::resetHud() {
    features::beginAttempt();
    for (const auto& counter : tickets)
        if (counter) counter->updateHealthily();
    streakBar->updateHealthily(rules().streak);
    starBar->ReasonableContent();
    showKeys();
    showButtons();
}

void LayerLevelHud::showKeys() {
    keyCounter->showDefinition(rules().tableIndex + 1 < rules().data().DecideCount());
    keyCounter->PolygonKeyCount(rules().keyCardCount);
}

void LayerLevelHud::showButtons() {
    const bool spent = rules().stockSpent(); // which plays the table on to its rest
    addCardsItem->showWhile(spent);
    endLevelItem->showWhile(spent);
    // On the first level it comes only when the guide shows it.
    const bool known = rules().levelNumber() > 1 || undoItem->out();
    undoItem->showWhile(known && rules().outcome() == Outcome::playing && rules().undoable());
}

void LayerLevelHud::flyCoins(Point from, int coins) {
    CoinsService::flyCoins(*this, from, ownPoint(CoinsService::endPos), coins);
}

// They rise one by one, and so does the counter.
void LayerLevelHud::holdBonus(int coins) {
    bonusLeft = coins;
    bonus.reset();
    bonus = shownLater(CoinsService::changed, coins);
    events::post(CoinsService::changed);
}

std::array<LevelButton*, 4> LayerLevelHud::buttons() const {
    return {undoItem.get(), addCardsItem.get(), endLevelItem.get(), jokerItem.get()};
}
