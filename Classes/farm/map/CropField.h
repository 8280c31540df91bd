// A field of the farm: rows of plants that sway in the wind and grow together, and a sign over them when they are ripe.
// Then the whole field can be tapped. Until it is planted, animals live there.
#pragma once

#include <functional>
#include <vector>

#include "engine/layout/Figure.h"
#include "engine/ui/Button.h"

class CropField {
public:
    enum class Stage { bare, young, grown, ripe };
    /// How far the crops are, so many seconds before they are ripe.
    static Stage stage(int secondsLeft);
    static std::string picture(int crop); // 0 to 9, two for each chapter

    /// Takes over the place that the chapter's layout has for it.
    CropField(const engine::NodePtr& place, int crop, std::function<void()> harvest);

    /// As it looks in this stage, or how it gets there.
    void show(Stage);
    void become(Stage);
    /// From bare to ripe, row by row from the front. Gives how long it takes.
    engine::Seconds plant();
    /// The wind goes over it, at this time.
    void sway(double time);
    /// Where some of its plants stand on the screen, in any order.
    std::vector<engine::Point> some(int count) const;

private:
    void addField(engine::Node& place, std::function<void()> harvest);
    void showSign(bool);
    std::vector<std::shared_ptr<engine::Figure>> plants; // the front row first
    engine::NodePtr guests, stake;
    engine::TimelinePtr sign;
    std::shared_ptr<engine::Button> field;
    Stage now = Stage::bare;
};
