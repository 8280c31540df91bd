// What a finger can press. Its look is its own pictures, or whatever children stand on it.
#pragma once

#include "engine/core/Node.h"
#include "engine/graphics/Pictures.h"

namespace engine {

enum class Press { began, moved, ended, cancelled }; // ended: let go on the button

class Button : public Node {
public:
    Button();
    bool init() override { return true; }
    /// One picture for all states.
    bool init(std::string_view picture);

    /// Keeps a size that setSize has given; else takes that of the normal picture.
    void setPictures(std::string_view normal, std::string_view pressed = {}, std::string_view disabled = {});
    const PicturePtr& picture() const { return normal; }

    /// Called when a finger is let go on the button. The latest call given counts.
    void onPress(std::function<void()>);
    /// Called for each phase; after onPress's own.
    void onTouch(std::function<void(Press)>);
    /// Off: takes no touch, and a press under way is cancelled.
    void setEnabled(bool);
    bool enabled() const { return enabled_; }
    /// Off: shows the disabled picture, or a grey one where there is none; art on children turns darker. Touches still
    /// count.
    void setBright(bool on) { bright_ = on; }
    /// Off: takes no touch, and looks like it.
    void setUsable(bool on) {
        setEnabled(on);
        setBright(on);
    }
    /// A finger rests on it.
    bool held() const { return held_; }
    /// While held the art is a little smaller and darker, whatever else moves the button meanwhile.
    void setFeedback(bool on) { feedback = on; }
    /// For the eye alone: it looks as if it were off, whatever it is.
    void setAsleep(bool on) { asleep_ = on; }
    bool asleep() const { return asleep_; }
    /// Makes the pictures and the touch area this much larger, each time anew, about the middle: the button's place,
    /// its size and its children stay as they are.
    void enlarge(float factor);

    void setSize(Size) override;
    void paint(Painter&, const Transform& parent, const Tint&) const override;
    void draw(Painter&, const Transform& world, const Tint&) const override;
    void onExit() override;

private:
    bool lit() const { return bright_ && !asleep_; }
    void tell(Press);
    void letGo(Press);
    Rect area() const;
    PicturePtr normal, pressed, disabled;
    std::function<void()> press;
    std::function<void(Press)> touch;
    float factor = 1;
    static constexpr int nobody = -1'000'000;
    int finger = nobody; // the one that presses, on the button or beside it
    bool enabled_ = true, bright_ = true, asleep_ = false, held_ = false, feedback = true;
    bool ownSize = false;
};

} // namespace engine
