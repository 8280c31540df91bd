#include "home/HomeIcons.h"

#include <algorithm>

#include "events/EventIcon.h"
#include "shell/VisibleSize.h"

using namespace engine;

bool HomeIcons::init(Node& home) {
    for (const Feature* feature : features::all()) {
        for (const HomeIcon& icon : feature->icons) {
            const bool there = icon.there ? icon.there() : icon.make || feature->running();
            if (!there) continue;
            const NodePtr node = icon.make ? icon.make(home) : create<EventIcon>(*feature, icon, home);
            icons.push_back({&icon, node});
        }
    }
    std::ranges::sort(icons, {}, [](const Icon& icon) { return std::pair(icon.what->where, icon.what->turn); });
    for (const Icon& icon : icons) add(icon.node);
    place();
    everyFrame([this](Seconds) { place(); });
    return true;
}

void HomeIcons::place() {
    constexpr int rows = 3, footHeight = 75;
    constexpr float gap = 12, playButton = 336;
    constexpr float purse = 506, chests = 336, signHeight = 676; // the room between them
    const float width = float(designWidth);
    int events = 0, offers = 0;
    float foot = 28;
    for (const auto& [icon, node] : icons) {
        if (!node->visible()) continue;
        if (icon->where == HomeIcon::event) {
            node->setPosition(80 + 120 * float(events / rows), 220 + 120 * float(events % rows));
            events++;
        } else if (icon->where == HomeIcon::offer) {
            node->setPosition(width - 83, 548 - 110 * float(offers++));
        } else if (icon->where == HomeIcon::sign) {
            node->setPosition((purse + width - chests) / 2, signHeight);
        } else {
            node->setPosition(foot + node->size().width / 2, footHeight);
            foot += node->size().width + gap;
        }
    }
    // A short screen has less room beside the play button.
    const float fits = std::min(1.f, (width - playButton) / foot);
    for (const auto& [icon, node] : icons) {
        if (icon->where != HomeIcon::place) continue;
        node->setScale(fits);
        const float lift = node->size().height > 120 ? 16 : 0; // a disc hangs its time below itself
        node->setPosition(node->position().x * fits, footHeight + lift);
    }
}
