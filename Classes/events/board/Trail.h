// A long way of stones through wide country, seen from a hill: what is farther away is smaller, and passes by more
// slowly. It winds by itself. The screen shows a part of it, which follows the token, and a finger that pulls at the
// land:
//
//     trail = create<Trail>(journey::stones, looks);   // white ones, and gold ones with a coin
//     find(panel, res::land)->add(trail);
//     trail->setLook(12, 1);                           // stone 12 has coins
//     trail->plant(tree, 14.5f, {120, 30});            // it stands beside the way, behind stone 14
//     trail->plant(token, position);
//     trail->walk(*token, position, 20, [this] { arrive(); });
//
// Stones are drawn here, and only those that are seen; everything else is a node that keeps its place in the country.
// The trail's own middle is that of the screen.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/graphics/Pictures.h"
#include "events/board/Token.h"

struct StoneLook {
    const char* stone;
    const char* sign = nullptr; // stands on it
};

class Trail : public engine::Node {
public:
    using Node::init;
    bool init(int stones, const std::vector<StoneLook>&);
    ~Trail() override;

    /// The start is stone 0, and has one, too.
    void setLook(int stone, int look);
    /// The place of a node, in stones from the start, and how far beside it; where the node was before doesn't count.
    void plant(const engine::NodePtr&, float stone, engine::Point beside = {});
    /// Trees, wherever there is room: so many for each ten stones.
    void grow(const std::vector<std::string>& pictures, int trees);
    /// The country's part around a stone, at once or in so many seconds.
    void show(float stone, engine::Seconds takes = 0);
    /// Where a stone is now, in the trail's own space.
    engine::Point placeOf(float stone) const;
    /// The token hops from stone to stone, and the country follows. On a long way it slides on after two hops.
    void walk(engine::Figure& token, int from, int to, std::function<void()> ends);

    void draw(engine::Painter&, const engine::Transform& world, const engine::Tint&) const override;

private:
    struct Look {
        engine::PicturePtr stone, sign;
    };
    struct Plant {
        std::weak_ptr<engine::Node> node;
        engine::Point foot; // in the country
    };
    engine::Point inCountry(float stone) const;
    engine::Point onScreen(engine::Point inCountry) const;
    void setCamera(float x);
    void stand(const engine::NodePtr&, engine::Point foot);
    void arrangeAll() const;

    std::vector<engine::Point> way; // in the country; the stones, and the places between them
    std::vector<int> looks;         // of the stones
    std::vector<Look> pictures;
    engine::PicturePtr ground;
    std::vector<Plant> plants;
    float camera = 0;      // the country's x in the middle of the screen
    int slidingSound = -1; // plays on until it is stopped
};
