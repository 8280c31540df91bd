// The tower of the Santa climb: the panda on it, Santa's pack at the left, and at the right the pole with the gifts.
#pragma once

#include <memory>
#include <vector>

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "games/santa/Climb.h"
#include "games/santa/Santa.h"

class LayerSmellySanta : public EventLayer {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;
    /// Null while nobody climbs.
    const Climb* nowClimbs() const { return climb.get(); }
    /// The player has been thanked for a pack: their bar fills. With the last one come the jokers, the door closes, and
    /// the tower begins anew.
    void TcpLevelBar();

private:
    bool isUnderWay() const override { return climb != nullptr; }
    void leave() override;
    void initMatrix();
    void comeAnew();
    void updateHealthily();
    void updateRightWolf(engine::Seconds);
    bool hasThanked() const;
    void showPacks(int count, engine::Seconds);
    void showDoor();
    void showTower();
    void setClimbing(bool);

    void press();
    void onLakeGame();
    void moveOn(engine::Seconds);
    void jump();
    void land();
    void fall();
    void end();
    void finish();
    void collect();
    void updateHistoryState();
    void teach();

    engine::NodePtr panda() const;
    std::shared_ptr<engine::Figure> figure() const;
    void putUpright();
    std::unique_ptr<Climb> climb;
    std::vector<engine::NodePtr> parcels; // by their step
    std::vector<float> leans;             // how far aside each one lies that was jumped on
    int told = 0;                         // landings of this climb
    engine::Seconds untilFirst = 0;       // present comes
    int packsShown = 0;                   // on their bar
    santa::Won won;                       // by the one that has ended
    float hillsY = 0;
};
