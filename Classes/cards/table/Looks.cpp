/*
 * Gathers the looks into lookups by card kind, overlay and happening. The order of `all` matters
 * for them: the first look with a card's kind makes its node, later overlays lie in front, and a
 * later event for the same happening replaces an earlier one.
 */
#include "cards/table/Looks.h"

#include <array>

#include "cards/model/Card.h"
#include "cards/table/CardNode.h"

namespace looks {

namespace {

const CardLook* const all[] = {
    &dealing,   &waste,  &stock,        &rewards,  &help,       &boosters, &ordinary,  &joker,

    &volcano,   &magnet, &mole,         &windmill, &extraStock, &gift,     &countdown, &countdownStrike,
    &collector, &bottle, &colourJokers,

    &twoFaces,  &drift,  &covers,       &carried,  &bomb,       &medusa,   &mirror,    &woodpecker,
    &generator, &snow,
};

} // namespace

std::shared_ptr<NodeCard> cardFactory(const Card& card) {
    const auto make = [&](int t) {
        for (const CardLook* look : all)
            for (const auto& kind : look->cards)
                if (kind.t == t) return kind.make(card);
        return std::shared_ptr<NodeCard>();
    };
    auto node = make(card.t);
    // Some look has to offer kind 0, as the node is used unchecked below.
    if (!node) node = make(0); // of any suit, or one that isn't known yet
    node->bindData(card);
    return node;
}

const std::vector<const Overlay*>& overlays() {
    // Built at the first call; it points into the looks' own vectors, which must not change
    // afterwards.
    static const auto list = [] {
        std::vector<const Overlay*> found;
        for (const CardLook* look : all)
            for (const Overlay& overlay : look->overlays) found.push_back(&overlay);
        return found;
    }();
    return list;
}

const CardLook::Event* eventOf(What what) {
    static const auto table = [] {
        // One slot for each happening, which needs `What::lost` to be the last of the enum.
        std::array<const CardLook::Event*, size_t(What::lost) + 1> found{};
        for (const CardLook* look : all)
            for (const CardLook::Event& event : look->events) found[size_t(event.what)] = &event;
        return found;
    }();
    return table[size_t(what)];
}

} // namespace looks
