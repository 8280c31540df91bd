// The storage as a crate with shelves: a tap puts a thing back on the board, and the next shelf is for sale.
#pragma once

#include "merge/screens/MergeRoom.h"

class MergeStorage : public MergeRoom {
public:
    static void open(engine::Node& over);
    bool init() override;

private:
    void updateHealthily();
    void bind(int place);
    void fill(int place) const;
    void takeOut(int place);
    std::vector<engine::NodePtr> shelves;
};
