// After every won level: the coins it brought, what the running events got, and the way on. All of that is the player's
// already (recordWin); here it is celebrated.
#pragma once

#include "cards/road/CoinSheet.h"
#include "cards/road/Result.h"
#include "shell/Popup.h"

class LayerLevelWin : public Popup, public WinHistory {
public:
    bool init(Win);
    /// The celebration begins.
    void updateHealthily();

private:
    CoinSheet sheet() const { return {won.streakCoins, won.levelCoins}; }
    void showCoins();
    engine::Point star() const; // where it bursts, above the board
    void rewardFlies();
    void WordTopEf();
    void CheckpointModeWinEffect(engine::Point icon, int row);
    void doubleCoins();
    void doubleSum();
    void goOn();

    Win won;
    engine::NodePtr board; // a layout of its own: it comes when the celebration is over
    engine::TimelinePtr boardComes, cheers;
    static inline int presses = 0; // since the start of the game
};
