// How far half a chapter is: the next place with its price, and the next reward on the way.
#pragma once

#include "shell/Popup.h"

class RawLayerTheatreInformation : public Popup {
public:
    using Popup::init;
    /// From here the next place can be built.
    bool init() override;
    /// The half is complete: shows that, and leads to its chest by itself. A tap hurries it.
    bool init(std::function<void()> chest);

private:
    bool fill(const std::string& layout, int done, int all);
    void showNextPlace();
    void showNextReward(int all);
    void build();
};

/// The chest for half a chapter: it jumps in, opens, and makes room for what was in it. A tap hurries it.
class ComputationalLayerChestFestivalBox : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> opened);
};
