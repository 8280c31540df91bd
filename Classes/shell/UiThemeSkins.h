// Dresses the widgets that all screens share in the pictures and colours of the current look (GameConfig::ui_theme).
// A look that the game doesn't have leaves a widget as its layout draws it.
#pragma once

#include <memory>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

struct UiThemeSkins {
    using Button = std::shared_ptr<engine::Button>;
    using Image = std::shared_ptr<engine::Sprite>;
    using Text = std::shared_ptr<engine::Text>;

    /// The design width: what a screen shows between its left and right edge.
    static inline int screenSize = 1280;
    /// Where a layout of 1280 points stands so that it is in the middle.
    static int layoutShift() { return (screenSize - 1280) / 2; }
    /// A tablet's: what only keeps the player company has no room. (A phone's shape comes in hundredths, a little
    /// narrower than it is.)
    static bool isNarrow() { return screenSize < 1200; }
    /// Parts that a layout marks with data=left or data=right keep to that edge of the screen, however long it is. True
    /// when there are any.
    static bool toTheSides(const engine::Node& layout);

    // ---- buttons. Art on a child (res::art) is dressed in the button's place
    static void updateButtonCloseTheme(const Button&); // without art on a child it also grows by 1.3
    static void PassengerButton85Theme(const Button&); // the green one
    static void PosterButton69Theme(const Button&);
    static void HallButton41Theme(const Button&);
    static void updateButtonRestrictionCountWashroom(const Button&); // the one of a counter
    /// Enlarges picture and touch area, each time anew.
    static void applyButtonVisualAndHitScale(const Button&, float factor);

    // ---- images. One that is missing (null) is passed over
    static void TagBoard1Theme(const Image&);
    static void updateBoardTitleScroll(const Image&);
    static void updateBottomBearbornTheme(const Image&);

    // ---- texts
    static void DatabaseBoardTextTheme(const Text&);
    static void updateTitleTextJoin(const Text&);
    static void RoosterManagerCoinsCountTheme(const Text&);
    static void updateCheckedBoardKindheartedColorTheme(const Text&);
};
