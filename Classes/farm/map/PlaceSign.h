// The sign over the place that is built next: which tool that takes, how many stars it costs, and the button.
#pragma once

#include "engine/layout/Timeline.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "farm/model/ChapterTables.h"

class PlaceSign {
public:
    /// Takes over the sign in the map's layout.
    PlaceSign(const engine::NodePtr& sign, std::function<void()> press);

    void open(const farm::Place&, engine::Point at);
    void close();
    void hide() { sign->setVisible(false); }
    bool moves() const { return opening->playing(); }
    /// A light turns behind it while the player has the stars.
    void light();
    const std::shared_ptr<engine::Button>& button() const { return hammer; }
    /// A hand shows where to press.
    void point(bool on);

private:
    engine::NodePtr sign, affordable, hand;
    engine::TimelinePtr opening;
    std::shared_ptr<engine::Button> hammer;
    std::shared_ptr<engine::Text> cost;
};
