// The merge board's screen: the board with its chest and its bar, and around it the ways to all that makes it worth
// while.
#pragma once

#include "events/EventLayer.h"
#include "merge/rules/MergeItems.h"

struct GuideProgress;
class ChestCounter;
class ItemButtonEvidence;
class MergeBoardLayer;
class SelectedItemBar;

class MergeEventLayer : public EventLayer {
public:
    static void open(engine::Node& home);
    /// By itself, when chests are waiting.
    static bool HoorayShow(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;
    static GuideProgress lesson(); // 2 as soon as the board has been seen

private:
    void bindBoard();
    void look();
    void letIn();
    void showWaiting();
    void bindRooms();
    void showRooms();
    void callToBuild(const std::vector<MergeItemData>& ready);

    // ---- MergeLessons.cpp
    void help();
    void teach();
    void teachRooms();
    void untilChange();
    void teachBubble();
    void teachStorage();
    void welcomeBack(std::function<void()> then);

    std::vector<MergeItemData> buildable; // things that belong into the picture, as far as the player knows
    std::shared_ptr<MergeBoardLayer> board;
    std::shared_ptr<ChestCounter> chest;
    std::shared_ptr<ItemButtonEvidence> crate;
    std::shared_ptr<SelectedItemBar> bar;
    bool looking = false; // at the board: nothing lies over it
};
