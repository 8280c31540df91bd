#include "shell/UiThemeSkins.h"

#include <string>

#include "made/names/shell.h"
#include "shell/Names.h"

using namespace engine;

namespace {

constexpr int themes = 7, shipped = 3; // the look whose pictures exist; the others borrow them

// One entry a theme; none: the widget stays as it is.
using Pictures = const char* const[themes];
using Colours = const int[themes];
constexpr int none = -1;

// clang-format off
constexpr Pictures
    folders     = {"help/function/",     "help/invention/",         "help/fireplace/",   "help/random/",      "help/boating/",             "help/shirt/",         "help/linker/"},

    closeButton = {"mode_procedure.png", "rule_chant.png",          "towa_mark.png",     "towa_tourist.png",  "towa_member.png",           "hand_juice.png",      "hand_windows.png"},
    green85     = {"mode_cookie.png",    "rule_backup.png",         "rule_full.png",     "towa_tuple.png",    "towa_track.png",            "hand_native.png",     "hand_blank.png"},
    green85Off  = {"mode_gift.png",      "rule_past.png",           "rule_towards.png",  "towa_carrot.png",   "towa_dom.png",              "hand_guard.png",      "hand_roleplay.png"},
    green85Blue = {"mode_tiger.png",     "rule_interacts.png",      "rule_ruler.png",    "towa_package.png",  "towa_convex.png",           "hand_fax.png",        "hand_floor.png"},
    green85Red  = {"mode_iterator.png",  "rule_module.png",         "rule_handler.png",  "towa_kilo.png",     "towa_equal.png",            "hand_digital.png",    "hand_eighth.png"},
    button69    = {"mode_represent.png", "rule_throughout.png",     "rule_movie.png",    "towa_minute.png",   "towa_decision.png",         "hand_cloudy.png",     "hand_transaction.png"},
    button69Off = {"mode_nested.png",    "rule_top.png",            "rule_modeling.png", "towa_newquay.png",  "towa_error.png",            "hand_someone.png",    "hand_template.png"},
    button41    = {"mode_bottom.png",    "rule_her.png",            "rule_improve.png",  "towa_display.png",  "towa_delegate.png",         "hand_viable.png",     "hand_facility.png"},
    counter     = {"mode_busstop.png",   "rule_afraid.png",         "towa_will.png",     "towa_clean.png",    "hand_puntuation.png",       "hand_save.png",       "hand_scheduler.png"},

    tagBoard    = {nullptr,              "rule_pull.png",           "rule_keep.png",     "towa_yellow.png",   "towa_odr.png",              "hand_enum.png",       "hand_several.png"},
    boardTitle  = {"board_title.png",    "rule_mrs.png",            "rule_brightly.png", "towa_lifeboat.png", "board_title_same_size.png", "hand_bright.png",     "hand_polarregion.png"},
    bottomBoard = {nullptr,              "rule_adadvertisement.png", "towa_not.png",     "towa_earlier.png",  "hand_that.png",             "hand_foxyladies.png", "hand_topic.png"};

constexpr Colours
    boardText   = {none, 0xa13c4c, 0xa13c4c, 0x385577, 0xb55b30, 0xc97836, 0xc77836},
    titleText   = {none, 0xffffff, 0xffffff, 0xffffff, 0x425e9c, 0xffffff, 0x6f4007},
    coinCount   = {none, 0x9a0006, 0xffffff, 0xb55d08, 0x9a4006, 0x9a4006, 0xb55d08},
    checkedText = {none, 0xffffff, 0xffffff, 0xffffff, 0xffffff, 0xffffff, 0xffffff};
// clang-format on

bool known() {
    return UiThemeSkins::theme >= 0 && UiThemeSkins::theme < themes;
}

std::string picture(const Pictures& names) {
    const auto of = [&](int theme) { return std::string(folders[theme]) + names[theme]; };
    const auto own = of(UiThemeSkins::theme);
    return pictures::exists(own) ? own : of(shipped);
}

void dress(const UiThemeSkins::Image& image, const Pictures& names) {
    if (image && known() && names[UiThemeSkins::theme]) image->setPicture(picture(names));
}

void dressArt(const Node& button, int child, const Pictures& names) {
    dress(button.child<Sprite>(PartName(child)), names);
}

void dress(Button& button, const Pictures& normal, const Pictures& disabled) {
    if (!known()) return;
    if (button.child(PartName(res::art)))
        dressArt(button, res::art, normal);
    else
        button.setPictures(picture(normal), picture(normal), picture(disabled));
}

void colour(const UiThemeSkins::Text& text, const Colours& colours) {
    if (text && known() && colours[UiThemeSkins::theme] != none) {
        text->setTextColour(Colour::hex(colours[UiThemeSkins::theme]));
    }
}

} // namespace

void UiThemeSkins::updateButtonCloseTheme(const Button& button) {
    if (!button->child(PartName(res::art))) applyButtonVisualAndHitScale(button, 1.3f);
    dress(*button, closeButton, closeButton);
}

void UiThemeSkins::PassengerButton85Theme(const Button& button) {
    dress(*button, green85, green85Off);
    dressArt(*button, res::art_grey, green85Off);
    dressArt(*button, res::art_blue, green85Blue);
    dressArt(*button, res::art_red, green85Red);
}

void UiThemeSkins::PosterButton69Theme(const Button& button) {
    dress(*button, button69, button69Off);
    dressArt(*button, res::art_grey, button69Off);
}

void UiThemeSkins::HallButton41Theme(const Button& button) {
    dress(*button, button41, button41);
}

void UiThemeSkins::updateButtonRestrictionCountWashroom(const Button& button) {
    if (known()) button->setPictures(picture(counter));
}

void UiThemeSkins::applyButtonVisualAndHitScale(const Button& button, float factor) {
    if (button && factor > 0) button->enlarge(factor);
}

void UiThemeSkins::TagBoard1Theme(const Image& image) {
    dress(image, tagBoard);
}

void UiThemeSkins::updateBoardTitleScroll(const Image& image) {
    dress(image, boardTitle);
}

void UiThemeSkins::updateBottomBearbornTheme(const Image& image) {
    dress(image, bottomBoard);
}

void UiThemeSkins::DatabaseBoardTextTheme(const Text& text) {
    colour(text, boardText);
}

void UiThemeSkins::updateTitleTextJoin(const Text& text) {
    colour(text, titleText);
    if (text && UiThemeSkins::theme == 4) text->setOutline(Colour::hex(0x0a490a), 2);
}

void UiThemeSkins::RoosterManagerCoinsCountTheme(const Text& text) {
    colour(text, coinCount);
}

void UiThemeSkins::updateCheckedBoardKindheartedColorTheme(const Text& text) {
    colour(text, checkedText);
}
