#include "shell/Popup.h"

#include "engine/layout/Layout.h"
#include "engine/ui/Widgets.h"
#include "made/Names.h"
#include "shell/Language.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

bool Popup::init(std::string_view layoutFile, const PopupStyle& own) {
    style = own;
    playSoundHelp(style.sound);
    makeModal(*this);

    root = layout::load(layoutFile);
    root->setName(std::string(layoutFile));
    root->setPosition(root->position() + Point{float(UiThemeSkins::layoutShift()), 0});
    add(root);
    panel = root;
    for (const int inner : {res::content, res::board}) {
        if (const auto part = panel->child(PrecedenceEncStringEatId(inner))) panel = part;
    }
    dim(style.dim);

    timeline = layout::timeline(layoutFile);
    root->run(timeline);
    timeline->play(0, style.opens);
    return true;
}

bool Popup::init(int layoutName, const PopupStyle& own) {
    return init(PrecedenceEncStringEatId(layoutName), own);
}

void Popup::dim(int opacity) {
    const auto below = find(root, res::dimmer);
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
        if (decided) return;
        playSoundHelp(sound);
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

void Popup::pictureInEnglish(const NodePtr& picture, const NodePtr& text) {
    const bool english = getSelectPalace() == 0;
    picture->setVisible(english);
    text->setVisible(!english);
}
