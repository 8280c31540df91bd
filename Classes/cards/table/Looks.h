// What is to be seen of a card level, thing by thing. A look is one file in looks/: the cards that it draws, what it
// puts on other cards, and what the table shows when something happens with it. Looks.cpp lists them all.
//
//     const CardLook ice{
//         .overlays = {{res::ice, [](const Card& c) { return c.iceState > 0; }}},
//         .events = {{What::snowball, snowballFlies}},
//     };
#pragma once

#include <memory>
#include <vector>

#include "cards/model/Card.h"
#include "cards/model/Happening.h"
#include "engine/layout/Figure.h"

class LayerCardTable;
class NodeCard;

/// Something that a card can wear. Its layout has a clip for putting it `on`, one that goes on while it is worn
/// (`idle`), and one for taking it `off`. What keeps a card from being played has one for that moment, too (`holds`).
struct Overlay {
    int layout;
    bool (*worn)(const Card&);
    void (*refresh)(engine::Figure&, const Card&) = nullptr; // a number on it, and the like
    enum Place {
        belowRank, // the face is made of it
        onFace,
        onCard, // to be seen of covered cards, too
    } place = onFace;
    bool hidesRank = false; // lies on the large one: the small one has to be read
};

struct CardLook {
    struct Kind {
        int t;
        std::shared_ptr<NodeCard> (*make)(const Card&);
    };
    struct Event {
        What what;
        void (*show)(LayerCardTable&, const Happening&);
        enum Sound { atOnce, itself } sound = atOnce; // itself: `show` plays the happening's sound when it is time
    };
    std::vector<Kind> cards = {};
    std::vector<Overlay> overlays = {};
    std::vector<Event> events = {};
};

namespace looks {

// One for each file of the folder. The first ones are what all cards do.
extern const CardLook dealing, waste, stock, rewards, help, boosters;
extern const CardLook ordinary, joker;
extern const CardLook volcano, magnet, mole, windmill, extraStock;
extern const CardLook gift, countdown, countdownStrike, collector, bottle, colourJokers;
extern const CardLook twoFaces, drift, covers, carried, bomb, medusa, mirror;
extern const CardLook woodpecker, generator, snow;

/// A new node for this card, with its face and all that it wears. It belongs to nobody yet.
std::shared_ptr<NodeCard> cardFactory(const Card&);
/// All that cards can wear; what stands later lies in front.
const std::vector<const Overlay*>& overlays();
/// Null where the table shows nothing by itself.
const CardLook::Event* eventOf(What);

} // namespace looks
