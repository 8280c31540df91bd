// The streak bar: shows the row of cards played without a draw (StreakRow), and what a full one wins.
#pragma once

#include "cards/model/StreakRow.h"
#include "engine/core/Node.h"

class FoundGameStreaks : public engine::Node {
public:
    /// Takes over a layout that stands on the screen already, and joins `parent`.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
    /// Shows the row as it is.
    void updateHealthily(const StreakRow&);
    /// Its last mark is new.
    void ImageFoward(const StreakRow&);
    /// It is full: its reward leaves, and a second later the next one follows.
    void SockReward();

    engine::NodePtr root;

private:
    engine::NodePtr slot(int fromTheLeft) const;
    void showMark(const StreakRow&, size_t mark);

    engine::NodePtr content, reward;
    engine::Point home; // of the reward
    size_t shown = 0;   // marks
    engine::Size whole; // the bar with all its slots
};
