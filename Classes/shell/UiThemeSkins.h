// Dresses the widgets that all screens share in the pictures and colours of the look in use. One that the game doesn't
// have leaves a widget as its layout draws it.
#pragma once

#include <memory>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "shell/VisibleSize.h"

struct UiThemeSkins {
    using Button = std::shared_ptr<engine::Button>;
    using Image = std::shared_ptr<engine::Sprite>;
    using Text = std::shared_ptr<engine::Text>;

    static inline int theme = 3; // the look in use: 0 to 6
    static constexpr int& screenSize = designWidth;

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
