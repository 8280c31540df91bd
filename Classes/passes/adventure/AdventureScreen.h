// The adventure pass over the whole screen, in two views: its tasks, and its track with the rewards. Who opens it with
// finished tasks sees how they become points, and where these lead.
#pragma once

#include "engine/ui/ScrollView.h"
#include "events/EventLayer.h"
#include "events/RewardShow.h"
#include "passes/adventure/AdventurePass.h"

class LayerEnginePass : public EventLayer {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;

private:
    void bindButtons();
    void fitToScreen();
    void updateHealthily();
    void showTrack(bool);
    void showButtons();

    void showTask(int place, const pass::Task&, int done);
    void showTier(const pass::Stretch&);
    void showReward(pass::Line, int tier);
    void showTaken(pass::Line, int tier);
    void scrollToTier(engine::Seconds);

    void take(pass::Line, int tier);
    void takeAll();
    void openBox();
    void showWon(const std::vector<Item>&);
    RewardShow afterwards();
    void openShop();

    void play(const pass::HandedIn&);
    void fill(const pass::Stretch&);
    void sendPoints(int place);
    void goOn();

    engine::NodePtr task(int place) const;
    std::shared_ptr<engine::Button> reward(pass::Line, int tier) const;
    std::shared_ptr<engine::ScrollView> track;
    bool onTrack = false;
    std::optional<pass::HandedIn> news; // to be told
};
