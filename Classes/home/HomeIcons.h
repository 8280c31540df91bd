// The features' icons on the home screen, each in its place: events in a grid on the left, offers in a column on the
// right, places to go in a row at the foot, one sign at the top. An icon that hides makes room for the next one.
#pragma once

#include <vector>

#include "shell/Feature.h"

class HomeIcons : public engine::Node {
public:
    using Node::init;
    bool init(engine::Node& home);

    struct Icon {
        const HomeIcon* what;
        engine::NodePtr node;
    };
    const std::vector<Icon>& all() const { return icons; }

private:
    void place();
    std::vector<Icon> icons; // in their turns
};
