// Inside a factory: products are dragged onto the belt, the machine makes one after the other, the shelf fills.
#pragma once

#include <array>
#include <optional>

#include "engine/ui/Touch.h"
#include "engine/ui/Widgets.h"
#include "farm/screens/FarmRoom.h"

class FarmPdaFactoryTemplefairs : public FarmRoom {
public:
    /// The one that opens next.
    static inline FarmFactoryType factoryType = 0;
    bool init() override;

    void updateHealthily();

private:
    using Queue = std::array<FarmProductType, farm::queueSlots>;
    using Shelf = std::array<FarmProductType, farm::shelfSlots>;

    void bindNeighbours();
    void bindPlaces();
    void bindChoices();
    void showQueue(const Queue&, int finished);
    void showShelf(const Shelf&);
    void startMachine(bool works, bool finished);
    engine::ActionPtr hear(const char* sound);
    void updateBuildNational();
    void collect(int place);

    // ---- a product on its way to the belt
    bool lift(const engine::Touch&);
    void carry(const engine::Touch&);
    void drop(bool here);
    void hang(int place);
    void say(engine::Point, const std::string& words);
    int freePlace() const;

    FarmFactoryType factory = factoryType;
    struct Place {
        engine::NodePtr node, tray, free;
        std::shared_ptr<engine::Sprite> good;
        engine::TimelinePtr moves;
        engine::Point home; // of the good
    };
    std::array<Place, farm::queueSlots> queue;
    std::array<std::shared_ptr<engine::Sprite>, farm::shelfSlots> shelf;
    engine::Point onShelf; // where a product stands on its place
    std::array<engine::NodePtr, farm::productsEach> choices;
    engine::NodePtr working, nextPlace, hint, dragged;
    std::shared_ptr<engine::Text> status, countdown;
    std::shared_ptr<engine::LoadingBar> progress;
    ButtonPtr speedUp;

    std::optional<Queue> shownQueue;
    Shelf shownShelf;
    bool shownWorking = false, handingOver = false;
    std::optional<int> carried; // a choice
    int hovered = -1;           // the place below it
};
