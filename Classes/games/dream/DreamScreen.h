// The board of the dream dash: a ring of pillows in the night sky, two dice, and the bar that fills three chests.
#pragma once

#include "events/board/DiceBoard.h"
#include "games/dream/DreamDash.h"
#include "games/dream/DreamPopups.h"

class GameDreamDead : public DiceBoard {
public:
    static void open(engine::Node& home);
    /// For a pack; the first one of a day has brought more.
    static void thank(engine::Node& scene, const Product&);
    bool init() override;

private:
    void layBoard();
    void updateHealthily();
    void showGift();
    void showHand();
    void flyBanner();
    void goOn();
    void teach();

    void roll() override;
    void step(const dream::Throw&, int number);
    void fillChests(engine::Point from, int coins);
    void land(const dream::Throw&);
    void reward(const dream::Throw&);

    DreamCounters counters() const;

    // As the player sees it: the rules are ahead while a story is told, and perhaps on the next board
    struct Shown {
        int coins = 0, chest = 1, opened = 0, prize = 0;
    } shown;
};
