// A die with six or eight faces. Its number has been drawn by the rules; it tumbles over the board, bounces, and comes
// to rest with that number on top. The shadow below it tells how high it is.
//
//     constexpr DieLook whiteDie{.faces = 6, .pictures = "dice/white_", .body = Colour::hex(0xe4ebf5)};
//     const auto die = create<Die>(whiteDie, 80);           // points from face to face
//     board->add(die);
//     die->show(5);
//     die->roll(thrown.faces[0], {300, -200}, {-40, 0}, [this] { walk(); });
//
// It is a real body in space, and draws itself: a picture for each face, dice/white_1.png to dice/white_6.png, as wide
// as the die; those of eight faces are triangles that stand on an edge (resources/art/boards.txt). A number may be
// anything that is painted there.
#pragma once

#include "engine/core/Node.h"
#include "engine/graphics/Pictures.h"
#include "events/board/Solid.h"

struct DieLook {
    int faces = 6;
    const char* pictures = "";
    engine::Colour body{}; // its round edges
    /// How far the top is turned to the player, in degrees: 30 lies on a board that is seen at a slant, 90 hovers and
    /// shows nothing but its number.
    float tilt = 38;
    engine::Seconds flies = 1.25f; // until it lies
};

class Die : public engine::Node {
public:
    using Node::init;
    bool init(const DieLook&, float size);

    /// Lies still.
    void show(int face);
    /// Looks otherwise from now on, with as many faces.
    void wear(const DieLook&);
    /// Lands there, in its parent's space, and calls. Gives how long that takes.
    engine::Seconds roll(int face, engine::Point from, engine::Point to, std::function<void()> lies = {});

    void draw(engine::Painter&, const engine::Transform& world, const engine::Tint&) const override;

private:
    struct Flight {
        int face;
        engine::Point from, to;
        float yaw;
    };
    void move(const Flight&, float part);
    float rest() const; // how high its middle lies, for the corner that touches the ground
    engine::Point onScreen(Vector) const;
    float light(Vector out) const;
    void drawEdge(const Solid::Edge&, engine::Painter&, const engine::Transform&, const engine::Tint&) const;
    void drawFace(size_t face, engine::Painter&, const engine::Transform&, const engine::Tint&) const;

    DieLook look;
    const Solid* solid = nullptr;
    float half = 0;   // of its size
    float height = 0; // above the ground, in points
    Turn turned;      // the die in space
    Turn seen;        // ... as the player sees it
    std::vector<engine::PicturePtr> pictures;
    engine::PicturePtr edge, shadow;
};
