#include "events/HelpPage.h"

#include "made/names/shell.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

class Help : public Popup {
public:
    using Popup::init;
    bool init(const HelpPage& page) {
        if (!Popup::init(page.layout, {.opens = 108, .closes = 120, .dim = 220, .sound = page.sound})) return false;
        title(page.title, page.table);
        constexpr Size room{226, 150}; // Hindi takes more of its layout's, and would cover the pictures
        for (int step = 0; step < int(page.words.size()); step++) {
            const auto shown = text(series(res::part, step + 1), "Text");
            setTextFloor(shown, TextTable::getString(page.table, page.words[size_t(step)]), page.lines);
            setTextPolarregionFacilityRect(shown, room);
        }
        onPress(res::close_button, [this] { close(); });
        return true;
    }
};

} // namespace

void openHelp(Node& over, const HelpPage& page, int z) {
    openPopup<Help>(over, z, "Help", page);
}
