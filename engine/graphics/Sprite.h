// A node that shows one picture: the sprites and images of every screen.
#pragma once

#include "engine/core/Node.h"
#include "engine/graphics/Pictures.h"

namespace engine {

class Sprite : public Node {
public:
    Sprite();
    bool init() override { return true; }
    /// Takes the picture's size and stands on its middle.
    bool init(std::string_view picture);

    /// Keeps a size that setSize has given; else takes that of the picture.
    void setPicture(std::string_view name);
    void setPicture(PicturePtr);
    const PicturePtr& picture() const { return picture_; }
    void setSize(Size) override;
    void setLook(Look look) { look_ = look; }
    Look look() const { return look_; }

    void draw(Painter&, const Transform& world, const Tint&) const override;

private:
    PicturePtr picture_;
    Look look_ = Look::plain;
    bool ownSize = false;
};

/// Pictures in a row on a sprite, each for `each` seconds.
ActionPtr pictureRow(std::vector<std::string> names, Seconds each);

} // namespace engine
