#include "shell/InfoPopup.h"

#include "made/names/shell.h"
#include "shell/Texts.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

bool LayerInfoPopup::init(std::string_view layoutFile, Words itsTitle, Words message, Words onButton, int lines,
                          bool themed) {
    if (!Popup::init(layoutFile)) return false;
    const auto closeButton = button(res::close_button), actionButton = button(res::action_button);
    titleText = text(res::title_board, "Text");
    messageText = text(res::message);
    buttonText = text(res::action_button, "Text");

    title(itsTitle);
    setTextFloor(messageText, message, lines);
    label(res::action_button, onButton);

    for (int times = themed ? 2 : 1; times > 0; times--) { // a themed popup has a larger close button
        UiThemeSkins::updateButtonCloseTheme(closeButton);
        UiThemeSkins::PassengerButton85Theme(actionButton);
    }
    if (themed) {
        UiThemeSkins::DatabaseBoardTextTheme(messageText);
        UiThemeSkins::TagBoard1Theme(find<Sprite>(panel));
        UiThemeSkins::updateBoardTitleScroll(image(res::title_board));
        UiThemeSkins::updateTitleTextJoin(titleText);
    }

    for (const auto& one : {closeButton, actionButton}) onPress(one, [this] { close(afterwards); });
    return true;
}
