// The plain parts of a screen: boxes of colour, panels, bars that fill.
#pragma once

#include "engine/core/Node.h"
#include "engine/graphics/Pictures.h"

namespace engine {

/// A box filled with its colour: dims what lies below, backs a list.
class ColourBox : public Node {
public:
    using Node::init;
    bool init(Size, Colour, int opacity);
    void draw(Painter&, const Transform& world, const Tint&) const override;
};

/// Holds others. It may keep touches from what lies behind it, and cut off what sticks out.
class Panel : public Node {
public:
    bool init() override { return true; }
    bool init(Size);
    /// Takes every touch on its area that none of its children has taken.
    void setBlocking(bool);
    bool blocking() const { return blocks; }
    void setClipping(bool on) { clips = on; }
    bool cutsOff(Point world) const override { return clips && !covers(world); }
    void paint(Painter&, const Transform& parent, const Tint&) const override;

private:
    bool blocks = false, clips = false, listens = false;
};

/// Keeps every touch from what lies behind it, wherever it falls.
void makeModal(Node&);

/// Shows the first `percent` of its picture, from the left, or from the right.
class LoadingBar : public Node {
public:
    LoadingBar();
    bool init() override { return true; }
    bool init(std::string_view picture);
    void setPicture(std::string_view name);
    void setPercent(float zeroTo100);
    float percent() const { return percent_; }
    void setFromRight(bool on) { fromRight = on; }
    void draw(Painter&, const Transform& world, const Tint&) const override;

private:
    PicturePtr picture;
    float percent_ = 100;
    bool fromRight = false;
};
/// Fills or empties the bar that runs it.
ActionPtr percentTo(Seconds, float percent);

} // namespace engine
