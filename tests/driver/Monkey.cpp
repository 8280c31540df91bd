#include "Monkey.h"

#include <random>

#include "Hands.h"
#include "Screen.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"

using namespace engine;

void playLikeAMonkey(Hands& player, Device& device, double seconds) {
    std::mt19937 chance(device.chance);
    const auto below = [&](size_t n) { return chance() % n; };
    const auto somewhere = [&] {
        const Size size = Stage::get().size();
        return Point{float(below(size_t(size.width))), float(below(size_t(size.height)))};
    };
    const double end = device.clock() + seconds;
    while (device.clock() < end) {
        switch (below(10)) {
            case 0: {
                const Point from = somewhere(), to = somewhere();
                device.note(format("monkey drags %.0f %.0f to %.0f %.0f", from.x, from.y, to.x, to.y));
                player.press(from);
                player.drag(to);
                player.release(to);
                break;
            }
            case 1: {
                const Point at = somewhere();
                device.note(format("monkey taps %.0f %.0f", at.x, at.y));
                player.tap(at);
                break;
            }
            case 2:
                device.note("monkey presses back");
                player.key("back");
                break;
            case 3:
                player.wait(double(below(30)) / 10);
                player.serve();
                break;
            default: {
                const auto nodes = screen::touchable();
                if (nodes.empty()) {
                    player.wait(0.5);
                    break;
                }
                const Node& node = *nodes[below(nodes.size())];
                const Point at = screen::middle(node);
                device.note(format("monkey taps %.0f %.0f, %s", at.x, at.y, screen::label(node).c_str()));
                player.tap(at);
            }
        }
    }
}
