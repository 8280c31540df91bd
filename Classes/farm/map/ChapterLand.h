// The land of one chapter: its places, bare or built. A place is made when the screen first comes near it; what is far
// from the screen sleeps, and costs nothing.
//
// A chapter is a layout with a node for each place, and a figure for each of these (see resources/layouts/farm).
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "farm/map/CropField.h"
#include "farm/map/FactorySign.h"

class ChapterLand : public engine::Node {
public:
    using Node::init;
    /// So many places are built; the others are bare.
    bool init(int chapter, int built, const std::function<void()>& harvest,
              const std::function<void(FarmFactoryType)>& openFactory);

    /// The part of the land that the screen shows.
    void see(const engine::Rect& area);
    /// Where a place stands.
    engine::Point placeAt(int place) const;

    /// Shows how a place rises, and gives how long that takes.
    engine::Seconds build(int place, bool swept = true);
    /// It stands there, and lives.
    void finish(int place);
    /// Bare again: before an area is shown once more.
    void clear(int place);

    /// 0 or 1; null where the field isn't built yet.
    CropField* field(int number) const;
    /// The crops are that far, as it looks, or as it happens.
    void growCrops(CropField::Stage, bool atOnce);

    /// With so many places, these factories stand.
    void showFactories(int built);
    /// Number 0 or 1: until its place has risen once more.
    void hideFactory(int number);
    void refreshFactories(); // once a second
    /// The button on its sign; null where there is no factory.
    engine::NodePtr factoryButton(int number) const;

    /// The chapter as a small painting: all of it, or with its other half in the mist.
    static std::string painting(int chapter, bool all) {
        return std::string(all ? "farm/land_" : "farm/land_half_") + std::to_string(chapter + 1) + ".png";
    }
    /// A small picture of any place, as large as this box and around its own middle: for panels and popups.
    static engine::NodePtr icon(int chapter, int place, engine::Size box);

    int chapter() const { return number; }
    int places() const { return int(spots.size()); }

private:
    enum class State { bare, rising, built };
    struct Spot {
        engine::NodePtr node;
        std::string name;
        std::shared_ptr<engine::Figure> figure, rubble; // once they are made
        std::unique_ptr<CropField> field;
        float reach = 0; // how far from its middle it can be seen
        State state = State::bare;
    };
    void make(Spot&);
    void live(Spot&);
    void sound(const Spot&) const;

    int number = 0;
    engine::Rect seen{}; // lately
    engine::NodePtr land;
    std::vector<engine::NodePtr> ground; // its pictures, side by side
    std::vector<Spot> spots;
    std::array<std::optional<FactorySign>, 2> factories;
};
