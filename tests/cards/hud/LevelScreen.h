// A level on its real screen: dealt from a line of text (see ../Game.h), and touched where a player would touch it.
#pragma once

#include "../../player/Evening.h"
#include "../Game.h"
#include "cards/hud/LevelHud.h"
#include "cards/table/LevelRoot.h"
#include "engine/ui/Touch.h"
#include "guide/Guide.h"
#include "shell/VisibleSize.h"

struct LevelScreen : Evening {
    std::shared_ptr<LayerLevelRoot> screen;
    std::shared_ptr<LayerLevelHud> hud;
    LevelData data; // prices and the like

    void SetUp() override {
        Evening::SetUp();
        engine::pictures::addSheets("quillmoor_ski_russian.plist");
    }
    void TearDown() override {
        width(1280);
        Evening::TearDown();
    }
    static void width(int points) {
        designWidth = points;
        engine::Stage::get().setSize({float(points), 720});
    }
    /// Waits until the table takes taps. The first card on the waste is a ten on level 3, a two on levels 11 and 23.
    void deal(const std::string& cards, int stock = 3, int level = 3) {
        LevelData made = Game::read(cards, "");
        for (CardData& card : made.cards) card.x = 100 * float(card.id) - 400; // side by side
        made.bottomNum = stock;
        made.wildCost = data.wildCost;
        made.bottomCardCost = data.bottomCardCost;
        made.cancelCost = data.cancelCost;
        if (screen) screen->remove();
        screen = engine::create<LayerLevelRoot>(made, level);
        scene->add(screen);
        hud = std::dynamic_pointer_cast<LayerLevelHud>(screen->child("LayerLevelHud"));
        play(5);
    }
    const CardTable& rules() const { return screen->table->rules(); }
    void tap(const engine::Node& node) {
        engine::Touches::get().tap(node.worldPosition());
        play(1);
    }
    void tapCard(int id) { tap(screen->table->card(id)); }
    void draw() { tapCard(rules().stockCards().front()); }
};
