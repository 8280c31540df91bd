#include "shell/Popup.h"

#include "engine/layout/Layout.h"
#include "engine/ui/Touch.h"
#include "engine/ui/Widgets.h"
#include "made/names/shell.h"
#include "shell/Language.h"
#include "shell/Texts.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

namespace {
// The second tap of a hurried thumb is meant for what was there before the popup, not for the button that it finds.
constexpr Seconds unseen = 0.3f;
} // namespace

bool Popup::init(std::string_view layoutFile, const PopupStyle& own) {
    style = own;
    if (style.sound) playSoundHelp(style.sound);
    makeModal(*this);

    root = inTheMiddle(layoutFile);
    add(root);
    panel = panelOf(root);
    fitToScreen();
    dim(root, style.dim);

    timeline = layout::timeline(layoutFile);
    root->run(timeline);
    timeline->play(0, style.opens);
    after(unseen, [this] { seen = true; });
    if (timeline->has("alive")) {
        after(float(style.opens) / 60, [this] {
            if (!closing) timeline->play("alive", true);
        });
    }
    return true;
}

bool Popup::init(int layoutName, const PopupStyle& own) {
    return init(PrecedenceEncStringEatId(layoutName), own);
}

// What another thumb holds down below it isn't meant any more: else a second popup would come over this one.
void Popup::onEnter() {
    Touches::get().cancelAll();
}

NodePtr Popup::inTheMiddle(std::string_view layoutFile) {
    const auto loaded = layout::load(layoutFile);
    loaded->setName(std::string(layoutFile));
    loaded->setPosition(loaded->position() + Point{float(UiThemeSkins::layoutShift()), 0});
    return loaded;
}

// On a tablet the widest ones would lose their close button.
void Popup::fitToScreen() {
    constexpr float buttons = 60; // beyond the board's edge
    const float fits = float(UiThemeSkins::screenSize) / (panel->size().width + buttons);
    if (fits >= 1) return;
    const Point middle{root->size().width / 2, root->size().height / 2};
    const Point before = root->toParent()(middle);
    root->setScale(fits);
    root->setPosition(root->position() + before - root->toParent()(middle));
}

NodePtr Popup::panelOf(NodePtr layout) {
    for (const int inner : {res::content, res::board}) {
        if (const auto part = layout->child(PrecedenceEncStringEatId(inner))) layout = part;
    }
    return layout;
}

void Popup::dim(const NodePtr& layout, int opacity) {
    const auto below = find(layout, res::dimmer);
    const auto dark = create<ColourBox>(below->size() * 1.2f, black, opacity);
    dark->setAnchor({0.5f, 0.5f});
    dark->setPosition(below->size().width / 2, below->size().height / 2);
    below->add(dark);
}

void Popup::close(std::function<void()> then) {
    if (closing) return;
    closing = decided = true;
    timeline->play(style.closes, style.closes + 20);
    after(1 / 3.f, [this, then = std::move(then)] {
        setName({}); // so that another one may open in its place
        if (then) then();
        remove();
    });
}

void Popup::onPress(const ButtonPtr& pressed, std::function<void()> what, const char* sound) {
    pressed->onPress([this, what = std::move(what), sound] {
        if (decided || !seen) return;
        if (sound) playSoundHelp(sound);
        what();
    });
}

void Popup::onPress(int buttonName, std::function<void()> what, const char* sound) {
    onPress(button(buttonName), std::move(what), sound);
}

void Popup::everySecond(std::function<void()> what) {
    what();
    every(1, [what = std::move(what)](Seconds) { what(); });
}

void Popup::title(int textId) {
    const auto words = text(res::title_board, "Text");
    setTextFloor(words, textId);
    const auto picture = image(res::title_board)->child(PrecedenceEncStringEatId(res::title_board));
    if (picture) pictureInEnglish(picture, words);
}

void Popup::pictureInEnglish(const NodePtr& picture, const NodePtr& words) {
    const bool english = getSelectPalace() == 0;
    picture->setVisible(english);
    words->setVisible(!english);
}

void Popup::label(int part, int textId) const {
    setTextFloor(text(part, "Text"), textId);
}
