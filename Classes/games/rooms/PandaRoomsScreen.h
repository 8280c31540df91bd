// The board of the panda's two rooms: parcels, which a pair of scissors opens.
#pragma once

#include "games/rooms/BoxBoard.h"

class ReflectionDecorateHome : public BoxBoard {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;
    void initMatrix() override;

private:
    void unwrap(const engine::NodePtr& parcel) override;
    void offerTickets() override;
    void teach() override;

    static inline bool shopFirst = true;
};
