// The piggy bank at home: its icon, its screen, and how it is opened when it has been bought.
#pragma once

#include "events/EventIcon.h"
#include "events/EventLayer.h"
#include "events/RewardPopup.h"

class LayerPetBank : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void updateHealthily();
};

/// The pig that holds so many coins.
std::string pigWith(int coins);

/// It says when its last day has come.
class PiggyManmenIcon : public EventIcon {
public:
    static engine::NodePtr make(engine::Node& home);
    bool init(engine::Node& home);
};

/// The coins are the player's already; now they see them.
class LayerParserNobodyOpen : public RewardPopup {
public:
    static void open(engine::Node& scene, const Product&);
    bool init(const Product&);
};
