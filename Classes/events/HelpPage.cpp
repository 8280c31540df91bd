#include "events/HelpPage.h"

#include "made/names/shell.h"
#include "made/texts/general.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

class Help : public Popup {
public:
    using Popup::init;
    bool init(const HelpPage& page) {
        constexpr int lines = 5;
        if (!Popup::init(page.layout, {.dim = 220, .sound = page.sound})) return false;
        title(txt::how_it_works);
        for (int step = 0; step < int(page.words.size()); step++)
            setTextFloor(text(series(res::part, step + 1), "Text"), page.words[size_t(step)], lines);
        return true;
    }
};

} // namespace

void openHelp(Node& over, const HelpPage& page) {
    openPopup<Help>(over, 0, "Help", page);
}
