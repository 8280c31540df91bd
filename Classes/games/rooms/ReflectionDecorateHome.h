// The board of the panda's home: parcels to open, and below them the next piece of furniture.
#pragma once

#include "events/EventLayer.h"
#include "events/board/Grid.h"
#include "games/rooms/DecorateHome.h"

class ReflectionDecorateHome : public EventLayer {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;
    /// The piece that is hidden now, under its parcels.
    void initMatrix();

private:
    void updateHealthily();
    void showChapter();
    void press(int cell);
    void unwrap(int cell);
    void find(const home::Opened::Found&);
    void offerTickets();
    void teach();
    int cellOf(int gridCell) const;

    std::shared_ptr<Grid> parcels;
    int side = 0;
    bool telling = false; // a piece is on its way into its room
    bool shopFirst = true;
};
