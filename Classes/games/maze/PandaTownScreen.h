// The panda's town: a street of thirty houses, from its first corner up to the moon gate. What is to come is an
// outline; the hammer waits where the next one is built.
#pragma once

#include "events/EventLayer.h"

class AirconditionerPandaDoorBuild : public EventLayer {
public:
    using EventLayer::init;
    bool init() override;

private:
    void makeRoom();
    void updateHealthily();
    void showStreets();
    void build();
    void raise(int house);
    void celebrate();
    void teach();
    engine::NodePtr house(int which) const;
};
