// A card of the level that is being played: what its record has become, and where it is.
#pragma once

#include <algorithm>
#include <array>

#include "cards/CardData.h"
#include "shell/FeatureId.h"

/// A card is always in exactly one of these. Only `stock` and `table` cards take taps.
enum class Phase {
    stock,   // face down, to be drawn
    drawing, // turning from the stock onto the waste
    dealing, // on its way to its place on the table: dealt, or taken back
    table,   // on the table
    chosen,  // still lies there, but an effect has picked it and will take it away
    flying,  // played, on its way to the waste
    waste,
    gone,
};

/// Where a card on the waste came from, and so where an undo puts it. A joker from its button goes nowhere: it is used.
enum class Pile { table, stock, nowhere };

/// `id` and `o` count through the whole level here, not through one table: card n is CardTable::card(n).
struct Card : CardData {
    Phase phase = Phase::table;
    Pile pile = Pile::table;
    bool faceUp = false; // it has come free, and turned up if its kind does that
    bool hasKey = false;
    bool secondFace = false;                 // of a two-faced card
    int generatorPeriod = 0;                 // what `h` starts from again
    float bonusTime = 0;                     // how much of `ti` is over
    int fill = 0, bottleSuit = 0;            // of a bottle
    std::array<int, tokenFeatures> tokens{}; // what it carries of each timed event

    bool ordinary() const { return t >= 0 && t <= 3; }
    /// Nobody taps these: they pay out stock cards as soon as they are free.
    bool paysOut() const { return t == kind::addStock || t == kind::dice; }
    /// Something on it has to go by itself before anybody can play it.
    bool blocked() const {
        return std::ranges::any_of(cardFields, [this](const CardField& field) {
            return field.does == CardField::blocks && this->*field.value > 0;
        });
    }
    bool wildcard() const { return ordinary() && num == wild; }
    /// Some kinds look the same whether they are covered or free.
    bool turns() const {
        return t != kind::bottle && t != kind::countdown && t != kind::gift && t != kind::redCollector &&
               t != kind::blackCollector;
    }
    bool showsFace() const { return faceUp || !turns(); }
    /// A card whose rank drifts keeps its suit.
    void setFace(int rank, int suit) {
        num = rank;
        if (var == 0) t = suit;
    }
    /// It covers what it lies on.
    bool lies() const { return phase == Phase::dealing || phase == Phase::table || phase == Phase::chosen; }
};
