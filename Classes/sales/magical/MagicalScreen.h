// The glade of the magical sale. If a level has been won since the last visit, a star lights up over the chest.
#pragma once

#include "events/EventLayer.h"

class MetaprogrammingMagicalSale : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void show(int shining);
    void lightUp(int which);
    engine::NodePtr star(int which) const;
};
