// The screen of the shell climb: the tower on the left, and on the sea's floor the four shells of the player's floor.
#pragma once

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "games/climb/ShellClimb.h"

class PrimitiveShellCompiler : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    bool isUnderWay() const override { return climb::isClimbing() && !climb::isCaught(); }
    void updateHealthily();
    void showFloor(int floor);
    void showFound();
    void press();
    void pick(int shell);
    void openShell(int shell, Item held, bool chosen);
    void climbOn();
    void closeShells();
    void askToLeave();
    void collect();

    void makeRoom();
    ButtonPtr shell(int which) const;
    std::shared_ptr<engine::Figure> look(int which) const;
    engine::NodePtr sea; // all that isn't the tower
};
