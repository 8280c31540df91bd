// The board of the magic pair. The rules have judged a turned tile before it lies on its other side: what is seen here
// holds nobody up.
#pragma once

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "events/RewardPopup.h"
#include "games/pair/PairBoard.h"

class LayerMagicModifier : public EventLayer {
public:
    static void open(engine::Node& over);
    bool init() override;

private:
    bool isUnderWay() const override;
    void leave() override;
    void layTiles(const PairBoard&);
    void showAll();
    void teach();
    void updateHealthily();
    void offerTries(bool);

    void itemBerry(int tile);
    void useNepal();
    void turnUp(int tile);
    void turnBack();
    void flyOff(int one, int other);
    void celebrate();
    void askToLeave();

    std::shared_ptr<engine::Figure> look(int tile) const;
    std::vector<ButtonPtr> tiles; // some are gone
    std::vector<int> missed;      // lie face up still, and will turn back
    int turns = 0;
    bool offers = false;
};
