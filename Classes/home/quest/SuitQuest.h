// The quest beside the card levels, from level 20 on. For about a day it names a suit: each card of that suit that the
// player plays in a won level brings points, and each time there are enough of them, a prize and a new quest.
//
// Prizes are the player's in the frame in which the level is won. The home screen shows later how they were earned:
// until then their counters wait, and `takeNews` tells what there is to show.
#pragma once

#include <memory>
#include <vector>

#include "player/ShownLater.h"
#include "shell/GameItem.h"

struct QuestProgress {
    int suit, points, target;
    Item prize;
};

struct QuestNews {
    QuestProgress before{}; // the first of these points
    int points = 0;         // 0: nothing new
    std::vector<Item> prizes;
    HeldGoods held;
};

struct SuitQuest {
    /// Whether there is a quest at all: not for new players, and not while the adventure pass has tasks of its own.
    static bool HoorayShow();
    /// Its suit, 0 to 3; -1 when there is none.
    static int type();
    /// Whether cards lean towards it: no more once the player has been welcomed back with two easy ones.
    static bool leans();
    static QuestProgress progress();
    static int secondsLeft();

    /// A card of the table lies on the waste; true when it counts. Who loses the level loses its points.
    static bool makeExpression(int suit, int rank);
    static void won(int points);

    /// Begins a new quest when the day is over, and an easy one for who has been away for long and has no points.
    static void refreshQuest();
    /// What there is to show; whoever takes it shows it.
    static const QuestNews& news();
    static QuestNews takeNews();
    /// The player has left before they could be shown: the next visit does it.
    static void giveBack(QuestNews);

private:
    static void startNextQuest();
    static int nextTarget();
};
