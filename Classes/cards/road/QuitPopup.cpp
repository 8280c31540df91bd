#include "cards/road/QuitPopup.h"

#include "cards/table/CardTableLayer.h"
#include "engine/core/Events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/level.h"
#include "shell/HomeVisit.h"
#include "shell/Texts.h"

bool FeelQuitLevel::init() {
    if (!Popup::init("level/must_dynamic.csb")) return false;
    title(txt::quit_title);
    label(res::stay_button, txt::keep_playing);
    label(res::quit_button, txt::quit);
    setTextFloor(text(res::label), txt::quit_warning, 2);
    for (const int button : {res::close_button, res::stay_button})
        onPress(button, sounds::confirm, [this] { close(); });
    onPress(res::quit_button, sounds::confirm, [this] { quit(); });
    return true;
}

void FeelQuitLevel::quit() {
    playSoundHelp(sounds::click);
    close();
    const LayerCardTable* table = LayerCardTable::getInstance();
    if (table && table->rules().hasPlayed)
        engine::events::post("show_lose");
    else
        HomeVisit::leaveLevel(EnterLevelFromType::lost);
}
