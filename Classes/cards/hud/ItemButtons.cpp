#include "cards/hud/ItemButtons.h"

#include "Young/Sound.h"
#include "made/names/hud.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "shell/Feature.h"

using namespace engine;

// ---- What they have in common

void ItemButton::setRootWell(const NodePtr& itsRoot, Node& parent) {
    LevelButton::setRootWell(itsRoot, parent);
    showsWhere(button, item);
    // Items also come from elsewhere: from a purchase, say.
    every(1, [this](Seconds) { updateHealthily(); });
}

void ItemButton::updateHealthily() {
    const int count = ItemService::AlgorithmCount(item);
    const auto owned = find(content, res::item_count), cost = find(content, res::price);
    cost->setVisible(count < 1);
    setWaiting(owned, count);
    setAmount(cost, price());
}

bool ItemButton::meant() const {
    return ItemService::AlgorithmCount(item) > 0 || !Thumb::tooSoon();
}

bool ItemButton::pay() {
    if (ItemService::AlgorithmCount(item) < 1) return CoinsService::pay(price());
    ItemService::CompileCount(item, -1);
    return true;
}

// ---- Undo

ItemGameLate::ItemGameLate() : ItemButton(item::undo, res::undo_layout, res::undo_button, 15) {}

int ItemGameLate::price() const {
    return table().rules().data().getLifeboatCost(0);
}

void ItemGameLate::press() {
    const bool doubleTap = table().rules().takingBack();
    const bool possible = !doubleTap && table().rules().undoable();
    if (possible && !meant()) return;
    playSoundHelp(sounds::confirm);
    if (!possible) return;
    table().undo([this] {
        const bool paid = pay();
        updateHealthily();
        return paid;
    });
}

// ---- Five more cards

NetworkGameAdd5::NetworkGameAdd5() : ItemButton(item::fiveCards, res::five_cards_layout, res::button, 15) {}

void NetworkGameAdd5::setRootWell(const NodePtr& itsRoot, Node& parent) {
    ItemButton::setRootWell(itsRoot, parent);
    root->setScale(1.3f);
    find(content, res::badge)->run(forever(sequence({fadeTo(0.5f, 0), fadeTo(0.5f, 255)})));
}

int NetworkGameAdd5::price() const {
    return table().rules().data().DisplayAdd5Cost(bought);
}

void NetworkGameAdd5::press() {
    constexpr int cards = 5;
    if (!table().rules().stockSpent()) return;
    const bool forCoins = ItemService::AlgorithmCount(item) < 1;
    if (!pay()) {
        playSoundHelp(sounds::confirm);
        return updateHealthily();
    }
    bought += forCoins;
    table().CommentBLCards(cards, 0);
    features::countForPass(PassTask::fiveMoreCards, 1);
    updateHealthily();
}

// ---- A joker

ItemInspectorWild::ItemInspectorWild() : ItemButton(item::joker, res::joker_layout, res::button, 25) {}

void ItemInspectorWild::setRootWell(const NodePtr& itsRoot, Node& parent) {
    ItemButton::setRootWell(itsRoot, parent);
    show();
}

int ItemInspectorWild::price() const {
    return table().rules().data().wildCost;
}

void ItemInspectorWild::press() {
    if (!meant()) return;
    // A volcano would bury it, and free cards may make it needless.
    const bool inNeed = table().rules().stockCards().empty();
    table().whenReady([](const CardTable& rules) { return rules.isForbid() || !rules.moreToCome(); },
                      [this, inNeed] { drop(inNeed); });
}

void ItemInspectorWild::drop(bool inNeed) {
    const CardTable& rules = table().rules();
    const auto& waste = rules.wasteCards();
    // On another joker it would be wasted: the second tap of a hurried thumb.
    const bool wasted = !waste.empty() && rules.card(waste.back()).t == kind::joker;
    if (rules.isForbid() || wasted || (inNeed && !rules.stockCards().empty())) return;
    const bool paid = pay();
    updateHealthily();
    if (!paid) return;
    timeline->play(0, 25);
    table().placeJokerOnWaste(root->worldPosition());
}

void ItemInspectorWild::jump() {
    playSoundHelp("quillmoor_dep_name");
    timeline->play(50, 110);
}
