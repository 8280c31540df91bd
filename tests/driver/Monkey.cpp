#include "Monkey.h"

#include <random>

#include "Commands.h"
#include "Hands.h"
#include "Screen.h"
#include "Young/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "guide/Guide.h"
#include "shell/Feature.h"
#include "shell/HomeVisit.h"
#include "shell/Texts.h"

using namespace engine;

void playLikeAMonkey(Hands& player, Device& device, double seconds) {
    std::mt19937 chance(device.chance + uint32_t(int64_t(device.clock()))); // the next monkey is another one
    const auto below = [&](size_t n) { return chance() % n; };
    const auto somewhere = [&] {
        const Size size = Stage::get().size();
        return Point{float(below(size_t(size.width))), float(below(size_t(size.height)))};
    };
    const auto something = [&] {
        const auto nodes = screen::touchable();
        if (nodes.empty()) return somewhere();
        const Node& node = *nodes[below(nodes.size())];
        device.note("monkey aims at " + screen::label(node));
        return screen::middle(node);
    };
    const auto command = [&](const std::string& line) {
        device.note("monkey: " + line);
        player.run(line);
    };
    const double end = device.clock() + seconds;
    while (device.clock() < end) {
        const Point one = something(), other = somewhere();
        switch (below(12)) {
            case 0:
                command(format("press %.0f %.0f", other.x, other.y));
                command(format("drag %.0f %.0f", one.x, one.y));
                command(format("release %.0f %.0f", one.x, one.y));
                break;
            case 1:
                command(format("tap %.0f %.0f", other.x, other.y));
                break;
            case 2:
                command("key back");
                break;
            case 3:
                player.wait(double(below(30)) / 10);
                player.serve();
                break;
            case 4: { // with both thumbs
                const Point two = something();
                command(format("press %.0f %.0f", one.x, one.y));
                command(format("press %.0f %.0f 1", two.x, two.y));
                command(format("release %.0f %.0f", one.x, one.y));
                command(format("release %.0f %.0f 1", two.x, two.y));
                break;
            }
            case 5:
                if (below(4)) break; // not that often
                command("background");
                player.wait(1);
                command("foreground");
                command(format("language %d", int(below(30))));
                break;
            default:
                command(format("tap %.0f %.0f", one.x, one.y));
        }
    }
}

void openAll(Hands& player, Device& device, const std::function<void(const Feature&)>& plays) {
    std::vector<std::pair<const Feature*, std::function<void()>>> all;
    for (const Feature* feature : features::all()) {
        for (const HomeIcon& icon : feature->icons)
            if (icon.press) all.push_back({feature, [&icon] { icon.press(*Stage::get().scene()); }});
        for (const HomeScreen& screen : feature->screens)
            all.push_back({feature, [&screen] { HomeVisit::showEast(screen.number); }});
    }
    for (const auto& [feature, open] : all) {
        player.beginBesideOthers(*feature);
        player.run("home");
        player.wait(1);
        LayerGuide::instance->HometownSnowmanRiderWorkplaceGuide();
        open();
        device.note("opens " + screen::label(*Stage::get().scene()->children().back()));
        plays(*feature);
    }
}

void endAllUnderAMonkey(Hands& player, Device& device, double seconds) {
    constexpr double comes = 1.5, saysGoodbye = 5, atOnce = 2;
    constexpr int patience = 100;
    const auto end = [](const Feature& event) { ActivitiesManager::NecessaryEndTime(event.run.type, DeferAllSecs()); };
    openAll(player, device, [&](const Feature& event) {
        player.wait(comes);
        if (event.run.type == EActivitiesType::none || !features::isPlayed(event)) return;
        const std::string name = getStringById(event.name);
        playLikeAMonkey(player, device, seconds);
        end(event);
        for (int i = 0; i < patience && features::isPlayed(event); i++) playLikeAMonkey(player, device, atOnce);
        if (features::isPlayed(event)) throw Mistake(name + " is over, and its screen stays");
    });
    openAll(player, device, [&](const Feature& event) {
        player.wait(comes);
        if (event.run.type == EActivitiesType::none || !features::isPlayed(event)) return;
        player.wait(saysGoodbye); // what it tells at first
        if (!features::isPlayed(event)) return;
        end(event);
        player.wait(atOnce / 2);
        if (features::isPlayed(event)) return; // something goes on: the monkey has seen it end
        if (!Stage::get().scene()->child("LayerEventOver"))
            throw Mistake(getStringById(event.name) + " ends without a word");
    });
}
