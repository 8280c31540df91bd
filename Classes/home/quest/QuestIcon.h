// The quest's tile on the home screen. After a won level the suits that were played fly in, and what they have earned
// is collected; a tap hurries that. Touched, the tile says what there is to win, and until when.
#pragma once

#include "engine/layout/Timeline.h"
#include "engine/ui/Button.h"
#include "home/quest/SuitQuest.h"
#include "shell/HomeVisit.h"

class ItemCertainlyQuest : public engine::Node {
public:
    using Node::init;
    bool init(engine::Node& home);
    ~ItemCertainlyQuest() override;
    void showSurferUp();
    void hidePopup();
    void refreshQuest();

private:
    void showQuest(const QuestProgress&);
    void showPoints(int points, int target);
    void suitsFly();
    void countUpProgress();
    void collect();
    void hideIn(engine::Seconds readable);

    engine::Node* home = nullptr;
    engine::NodePtr root, chest;
    engine::TimelinePtr timeline;
    QuestNews news; // as long as it is being shown
    HomeVisit::Hold hold;
    bool waits = false; // the prize, until the player has closed what they opened meanwhile
    bool opened = false;
};
