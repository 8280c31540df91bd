// The adventure pass's tile in the row at the foot of the home screen. After a won level it shows how far the tasks
// have come; a finished one opens the pass by itself. A tap hurries that.
#pragma once

#include <array>

#include "passes/adventure/AdventurePass.h"
#include "shell/HomeVisit.h"

class AdventurePassWonder : public engine::Node {
public:
    using Node::init;
    bool init(engine::Node& home);
    void updateHealthily();

private:
    void showNews();
    void tick();
    void openPass();

    engine::Node* home = nullptr;
    engine::NodePtr root;
    std::array<pass::Task, pass::tasks> news{};
    HomeVisit::Hold hold; // until the pass opens by itself
};
