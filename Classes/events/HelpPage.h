// The page that explains an event, a row of its own:
//
//     constexpr HelpPage eggHelp{res::egg_help, {txt::egg_tickets, txt::egg_hammer, txt::egg_golden}};
//     onPress(res::help_button, [this] { openHelp(*parent(), eggHelp); });
//
// Its layout is made of the pieces `help_page` and `help_step` (resources/layouts/shared/events.layout), and its title
// is that of all of them.
#pragma once

#include <array>

#include "shell/Popup.h"

struct HelpPage {
    int layout;
    std::array<Words, 3> words; // below the pictures
    const char* sound = sounds::popupOpens;
};

void openHelp(engine::Node& over, const HelpPage&);
