// The ordinary card: a rank and a suit, or a picture that stands for a whole suit.
#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "cards/table/CardNode.h"
#include "engine/graphics/Sprite.h"
#include "made/names/cards.h"
#include "made/names/parts.h"
#include "shell/Find.h"

using namespace engine;

namespace {

constexpr int six = 5, nine = 8;
/// The large and the small rank, ace to king; red and black.
constexpr const char* ranks[2][13][2] = {
    {{"blue", "department"},
     {"magic", "sorry"},
     {"gac", "better"},
     {"blouse", "login"},
     {"tomorrow", "paddle"},
     {"shout", "named"},
     {"interface", "develop"},
     {"bake", "taste"},
     {"destructor", "island"},
     {"beatles", "name"},
     {"demarshal", "bitmap"},
     {"ring", "hard_copy"},
     {"bring", "beautiful"}},
    {{"engine", "desk"},
     {"june", "canon"},
     {"sharpener", "first"},
     {"topological", "hierarchical"},
     {"september", "usa"},
     {"adverb", "newspaper"},
     {"readonly", "callback"},
     {"space", "order"},
     {"ghost", "father"},
     {"never", "reflection"},
     {"matching", "receive"},
     {"cake", "wind"},
     {"constant", "hairstyle"}},
};

/// Nobody takes its 6 for a 9.
bool upright(const Card& card) {
    constexpr float side = 45, whole = 360;
    return std::abs(std::remainder(float(card.r), whole)) < side;
}

class NodeCardNormal : public NodeCard {
public:
    bool init() override {
        if (!NodeCard::init(res::normal_card)) return false;
        front = find<Sprite>(body, res::face);
        rank = find<Sprite>(face, res::rank);
        smallRank = find<Sprite>(face, res::small_rank);
        lines = {find<Sprite>(rank, "line"), find<Sprite>(smallRank, "line")};
        suit = find<Sprite>(face, res::suit);
        return true;
    }

    void refresh(const Card& card) override {
        NodeCard::refresh(card);
        spellOut(
            std::ranges::any_of(looks::overlays(), [&](const Overlay* o) { return o->hidesRank && o->worn(card); }));
        for (const auto& line : lines)
            line->setVisible(card.lies() && (card.num == six || card.num == nine) && !upright(card));
        if (!card.ordinary() || card.num == openRank || (card.num == shownRank && card.t == shownSuit)) return;
        shownRank = card.num;
        shownSuit = card.t;
        const bool whole = card.wildcard();
        for (const auto& part : {rank, smallRank, suit}) part->setVisible(!whole);
        if (whole) {
            const std::string picture = "parentparents/poker_front" + std::to_string(card.t) + ".png";
            front->setPicture(picture);
            // The player may look forward to it, as to a joker.
            if (card.pile == Pile::stock) find<Sprite>(body, res::back)->setPicture(picture);
            return;
        }
        const auto& [large, small] = ranks[card.t / 2][card.num];
        front->setPicture("cards/front.png");
        rank->setPicture(std::string("help/boolean/sing_") + large + ".png");
        for (const auto& line : lines) line->setPicture(card.t < 2 ? "cards/line_red.png" : "cards/line_black.png");
        smallRank->setPicture(std::string("help/boolean/sing_") + small + ".png");
        suit->setPicture("parentparents/type_" + std::to_string(card.t + 1) + ".png");
    }

private:
    /// The small rank grows while something lies on the large one, and the suit as far as there is room.
    void spellOut(bool now) {
        if (std::exchange(spelt, now) == now) return;
        const auto grow = [now](Node& part, float larger, Point inwards) {
            constexpr Seconds grows = 0.2f;
            part.run(together({scaleTo(grows, now ? larger : 1), moveBy(grows, now ? inwards : inwards * -1)}));
        };
        grow(*smallRank, 1.6f, {4, -9});
        grow(*suit, 1.25f, {1, -6});
        rank->run(fadeTo(0.2f, now ? 0 : 255));
    }

    bool spelt = false;
    std::shared_ptr<Sprite> front, rank, smallRank, suit;
    std::array<std::shared_ptr<Sprite>, 2> lines; // a token may hide the large one
    int shownRank = openRank, shownSuit = 0;
};

} // namespace

const CardLook looks::ordinary{
    .cards =
        {
            {0, makeCard<NodeCardNormal>},
            {1, makeCard<NodeCardNormal>},
            {2, makeCard<NodeCardNormal>},
            {3, makeCard<NodeCardNormal>},
            {kind::mirror, makeCard<NodeCardNormal>}, // until it turns up and has a suit
        },
};
