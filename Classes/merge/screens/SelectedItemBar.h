// The bar below the board: what the selected thing is called, what may come of it, and what can be done with it.
#pragma once

#include <string>

#include "engine/core/Node.h"
#include "merge/rules/MergeBoard.h"
#include "shell/Words.h"

class SelectedItemBar : public engine::Node {
public:
    using Node::init;
    /// Its part of the layout.
    bool init(const engine::NodePtr& bar);
    void selectConvex(int cell);

    /// Seat lv. 4
    static std::string nameOf(MergeItemData);

private:
    /// What the button does, and how it looks.
    struct Offer {
        Words label;
        const char* sign = nullptr; // none: there is nothing to pay
        int price = 0;
        void (SelectedItemBar::*act)() = nullptr;
        bool operator==(const Offer&) const = default;
    };
    Offer offer() const;
    static bool costs(const Offer&);
    void updateHealthily();
    void act();

    void sell();
    void buyBubble();
    void watch();
    void wake();

    engine::NodePtr bar;
    int cell = merge::nowhere;
    Offer shown;
    double counts = 0; // presses, from this time on
};
