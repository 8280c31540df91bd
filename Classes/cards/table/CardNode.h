// A card on the screen. Its layout turns it over, what it wears lies on it, and a finger finds it. It shows what the
// table says of a card and decides nothing.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "cards/model/Card.h"
#include "cards/table/Looks.h"
#include "engine/core/Node.h"
#include "engine/layout/Timeline.h"

/// How a card lies.
enum ShowType { ShowFront, ShowBack, ShowStock };
/// How it turns.
enum CardAnimation { TurnFront, TurnBack, StockToWaste, WasteToStock, StockArrive, StockWave };

class NodeCard : public engine::Node {
public:
    using Node::init;
    /// `layout` is a constant of resources/names.
    bool init(int layout);
    /// Becomes this card.
    void bindData(const Card&);
    /// Shows what the card is now: its face, and what it wears. Costs little when that hasn't changed.
    virtual void refresh(const Card&);

    void show(ShowType);
    void playAnimation(CardAnimation);
    /// Frames of the layout's timeline that only this kind of card has.
    void play(int first, int last, bool loop = false) { timeline->play(first, last, loop); }
    /// What it wears, by its layout; null when it doesn't.
    std::shared_ptr<engine::Figure> worn(int layout) const;
    /// What it wears plays a clip of its layout, then goes on with another one.
    void gesture(int layout, const char* clip, const char* then = "idle") const;

    /// It can't be played: red while the thumb hides it and a moment longer, or until something happens to it. As the
    /// thumb goes, what holds the card shows itself.
    void blush();

    void onTap(std::function<void()>);

    /// Not while it is on its way into the stock: the cards that it flies over are the ones that a finger means.
    void setInPlace(bool);
    bool inPlace() const { return lies; }

    engine::NodePtr root, body, face, back;

private:
    void growPale();
    struct Worn {
        const Overlay* overlay;
        std::shared_ptr<engine::Figure> figure;
    };
    std::vector<Worn> wears;
    bool lies = true, left = false; // left: for the waste, or the game
    engine::TimelinePtr timeline;
};

/// A card that looks as its layout says, a constant of resources/names.
template <int layout>
class CardOf : public NodeCard {
public:
    bool init() override { return NodeCard::init(layout); }
};

/// For CardLook::Kind.
template <class T>
std::shared_ptr<NodeCard> makeCard(const Card&) {
    return engine::create<T>();
}

/// Writes the number on what a card wears: the piece `count` of its layout.
void showCount(engine::Figure&, int, int digits = 1);

/// The size of every card; what it wears stands on the middle of its face.
inline constexpr engine::Size cardSize{90, 138};
