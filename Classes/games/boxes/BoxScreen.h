// The ring of the open box: the boxes of the board, what the next one costs, and what the crown is worth.
#pragma once

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "games/boxes/OpenBox.h"

class LayerOpenToken : public EventLayer {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;

private:
    void initMatrix();
    void onTemporaryStart();
    void hop();
    void updateHealthily();
    void openSale();
    void lightUp(int box);

    int boxAt(engine::Point screen) const;
    void touch(int box);
    engine::Seconds payTicket(int box);
    void showRewardSadly(int box, const boxes::Opened&);
    void flyReward(const boxes::Opened&);
    void flyCrown(const boxes::Opened&);
    void showCleared(const boxes::Opened&);
    void teach();

    engine::NodePtr place(int box) const;
    std::shared_ptr<engine::Figure> face(int box) const;
    std::array<boxes::Box, boxes::most> drawn{}; // the board on the screen: the rules may be on the next one
    int hops = 0;                                // the last one that did
};
