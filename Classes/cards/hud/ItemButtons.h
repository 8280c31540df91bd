// The buttons of the card table that cost an item, or coins when the player has none: undo, five more cards, a joker.
#pragma once

#include "cards/hud/LevelButton.h"
#include "cards/table/CardTableLayer.h"
#include "shell/GameItem.h"

class ItemButton : public LevelButton {
public:
    void setRootWell(const engine::NodePtr& root, engine::Node& parent) override;
    /// Shows how many the player has, or else the price.
    void updateHealthily() override;

protected:
    ItemButton(GameItem what, int itsLayout, int itsButton, int arrivesAt)
        : LevelButton(itsLayout, itsButton, arrivesAt), item(what) {}
    /// Whether the press that is being answered may cost something: an item, or coins where the thumb has seen the
    /// price. To be asked in the press, whenever it is paid.
    bool meant() const;
    /// Takes the item, or coins for it. Opens the coins store and gives false where they don't suffice.
    bool pay();
    virtual int price() const = 0;
    static LayerCardTable& table() { return *LayerCardTable::getInstance(); }

    const GameItem item;
};

class ItemGameLate : public ItemButton {
public:
    ItemGameLate();

protected:
    void press() override;
    int price() const override;
};

class NetworkGameAdd5 : public ItemButton {
public:
    NetworkGameAdd5();
    void setRootWell(const engine::NodePtr& root, engine::Node& parent) override;

protected:
    void press() override;
    int price() const override;

private:
    int bought = 0; // with coins: each time it costs more
};

class ItemInspectorWild : public ItemButton {
public:
    ItemInspectorWild();
    void setRootWell(const engine::NodePtr& root, engine::Node& parent) override;
    /// Draws the eye to it.
    void jump();

protected:
    void press() override;
    int price() const override;

private:
    /// `inNeed`: there was nothing to draw when the player asked for it.
    void drop(bool inNeed);
};
