// The board of one of the panda's homes: boxes to open, and below them the next piece of furniture. What the two boards
// have in common; PandaRoomsScreen.h and SweetHomeScreen.h each have a look of their own.
#pragma once

#include "events/EventLayer.h"
#include "events/board/Grid.h"
#include "games/rooms/BoxedHome.h"
#include "guide/Guide.h"

class BoxBoard : public EventLayer {
public:
    using EventLayer::init;
    /// The piece that is hidden now, under its boxes.
    virtual void initMatrix();
    static GuideProgress lessonsOf(const BoxedHome&);

protected:
    struct Look {
        int layout, box;  // a box is a layout around its middle
        const char* slot; // a piece of empty board, as large as a cell
        float drawnFor;   // boxes and slots touch each other on a board with so many on a side
        float beside;     // as wide is what stands at the left of the board
    };
    bool init(const BoxedHome&, const Look&);

    virtual void updateHealthily();
    /// A box goes.
    virtual void unwrap(const engine::NodePtr& box) = 0;
    virtual void offerTickets();
    virtual void teach() = 0;

    void press(int gridCell);
    /// A box with something below it, on the grid; -1 when the player can't open any.
    int usefulBox() const;
    /// Grids count from the upper left, boards from the lower one; the same way back.
    int cellOf(int gridCell) const { return (side - 1 - gridCell / side) * side + gridCell % side; }

    const BoxedHome* its = nullptr;
    std::shared_ptr<Grid> boxes;

private:
    void fitToTablet();
    void showChapter();
    /// `later`: the player looks at something else first.
    void find(const BoxedHome::Found&, engine::Seconds later = 0);
    engine::Seconds showCoins(int gridCell, int amount);
    void uncover(int gridCell, engine::Seconds after);
    engine::Seconds moveOut(const engine::NodePtr& piece);

    Look look{};
    std::vector<engine::NodePtr> lids; // empty board under each closed box: nothing shines through between them
    int side = 0;
};
