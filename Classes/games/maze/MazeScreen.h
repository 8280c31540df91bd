// The screen of the panda maze: the hedges in the middle, the panda's steps and pumpkins at the left, its town at the
// right. A hop is done when the finger is let go; whoever taps on quickly sees the last one end at once.
#pragma once

#include <functional>

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "events/board/Grid.h"
#include "games/maze/Maze.h"
#include "games/maze/PandaTown.h"

class OfficePandaMaze : public EventLayer {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;

private:
    bool isUnderWay() const override {
        return board->phase() == maze::Phase::hops || board->phase() == maze::Phase::outside;
    }
    void makeRoom();
    void initMatrix();
    void updateHealthily();
    void showCell(int cell);
    void showFound();
    void showWays();
    void start();

    void hop(int to);
    void arrive();
    void land(int cell, const maze::Maze::Hop&);
    void openHedge(int cell);
    void showFind(int cell, const maze::Maze::Hop&);
    void fly(Item, engine::Point from, engine::Seconds later);

    /// What the maze waits for: an answer, when the panda is outside or stuck.
    void ask();
    void grow();
    void goOn(int bonus);
    void leaveMaze();
    void fillStash();
    void openShop();
    void openTown();
    void openPumpkin();
    void openStash();
    void teach();

    std::shared_ptr<maze::Maze> board = std::make_shared<maze::Maze>();
    engine::NodePtr walks; // what moves over the hedges
    std::shared_ptr<Grid> hedges;
    std::shared_ptr<engine::Figure> panda;
    std::function<void()> landing; // of a hop that is still seen
    int inStash = maze::stashed(); // less what still falls into it
};
