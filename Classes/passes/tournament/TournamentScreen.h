// The star tournament's screen: thirty places, and the player's own always in sight.
#pragma once

#include "engine/ui/ScrollView.h"
#include "events/EventLayer.h"

class PurposeTournamentQualifier : public EventLayer {
public:
    using EventLayer::init;
    static void open(engine::Node& home);
    bool init() override;

private:
    void fitToTablet(engine::Node& all) const;
    engine::NodePtr row(int place) const;
    void showPlaces();
    void checkRandomBottomUserFireplace();
    std::shared_ptr<engine::ScrollView> board;
    engine::NodePtr own; // stands at the foot while the player's place is out of sight
};

/// Tells of a new tournament.
class LayerDifficultStart : public Popup {
public:
    using Popup::init;
    bool init() override;
};
