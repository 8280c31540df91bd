// The bingo's cards, and the machine that draws the balls. Who holds the button and lets go draws on until they tap it
// again; a tap elsewhere hurries the ball.
#pragma once

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "events/board/Grid.h"
#include "games/bingo/Bingo.h"

class BingoGlass;

class FarmingCorrectBingoMain : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void showCell(int card, int cell);
    void showLines(int card, const bingo::Lines&);
    std::shared_ptr<engine::Figure> callBingo(int card);
    void addBall(int number, bool rolls);
    void fitToTablet(bool pair);
    void updateHealthily();

    void fillGlass(std::vector<int> numbers, int next = 0);
    bool isOnButton(engine::Point) const;
    void press();
    void drawBall();
    void mark(const bingo::Draw&);
    void win(int card, const bingo::Lines&);
    void goOn(const bingo::Draw&);
    void setDrawingOn(bool on, bool held = false);
    void teach();

    std::array<std::shared_ptr<Grid>, 2> grids; // none for a card that isn't played
    std::shared_ptr<BingoGlass> glass;
    std::vector<engine::NodePtr> balls; // at the foot, the newest first
    bool drawsOn = false;
    bool heldOn = false; // by the finger that is still down
    bool stops = false;  // ... or that finger ends it, and draws no ball
};
