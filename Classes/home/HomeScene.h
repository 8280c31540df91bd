// Home, between two levels: the next one is always in reach, and what the features have to offer stands around it.
#pragma once

#include "engine/ui/Button.h"
#include "home/HomeIcons.h"
#include "shell/HomeVisit.h"
#include "shop/Delivery.h"

class SceneHome : public SceneBase, public HomeVisit {
public:
    static engine::NodePtr createScene() { return engine::create<SceneHome>(); }
    /// Back from a scene that is no level.
    static void changeToCardCome(EnterLevelFromType);
    bool init() override;

    /// The popup before a level.
    void showPlayHoneyLayer();
    /// Opens the first thing that wants to be seen now; after a won level and three of them, the way to the next level.
    void checkInitializeLayer();

private:
    void showLand();
    void bindPlayButton();
    void setWindowString(int level);
    void greet();
    void starFlies();
    void starLands();
    void goOn();
    bool showWhatCame();
    bool offer();
    void onShowDriver();

    engine::NodePtr layout;
    std::shared_ptr<engine::Button> play;
    std::shared_ptr<HomeIcons> icons;
    engine::NodePtr star;
    int opened = 0;        // by itself, in this visit
    bool visiting = false; // more may do so
};
