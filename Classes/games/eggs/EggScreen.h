// The stage of the egg smash: ten eggs, a hammer, and at the foot the prizes of the round.
#pragma once

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "games/eggs/EggSmash.h"

class LayerEggList : public EventLayer {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;

private:
    bool isUnderWay() const override { return eggs::isArmed(); }
    void initMatrix();
    void onTemporaryStart();
    void updateHealthily();
    void openShop();
    void press();
    void touch(int egg);
    void hit(int egg, const eggs::Smash&);
    void reveal(const eggs::Smash&);
    void teach();

    engine::NodePtr egg(int which) const;
    std::shared_ptr<engine::Figure> shell(int egg) const;
    engine::NodePtr prize(int which) const;
    bool rich = false; // the round on the stage: after its last egg the rules are in the next one already
};
