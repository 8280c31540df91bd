// The board of the dream dash: a ring of pillows in the night sky, two dice, and the bar that fills three chests.
#pragma once

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "events/board/Die.h"
#include "games/dream/DreamDash.h"
#include "games/dream/DreamPopups.h"

class GameDreamDead : public EventLayer {
public:
    static void open(engine::Node& home);
    /// For a pack; the first one of a day has brought more.
    static void thank(engine::Node& scene, const Product&);
    bool init() override;

private:
    void layBoard();
    void updateHealthily();
    void showGift();
    void flyBanner();
    void goOn();
    void teach();
    void openShop();

    void roll();
    void step(const dream::Throw&, int number);
    void land(const dream::Throw&);
    void reward(const dream::Throw&);

    engine::NodePtr square(int number) const;
    DreamCounters counters() const;

    engine::NodePtr ring;
    std::shared_ptr<engine::Figure> token;
    std::array<std::shared_ptr<Die>, 2> dice;
    bool telling = false; // what a throw has brought
    // As the player sees it: the rules are ahead while a story is told, and perhaps on the next board
    struct Shown {
        int coins = 0, chest = 1, opened = 0, prize = 0;
    } shown;
    std::vector<std::shared_ptr<ShownLater>> held;
};
