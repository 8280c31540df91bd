#include "events/HelpPage.h"

#include "made/names/shell.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

/// In as few lines as it can be large with: languages have longer and shorter words.
void fill(const std::shared_ptr<Text>& shown, std::string_view words, int usual) {
    constexpr Size room{226, 150}; // Hindi takes more of its layout's, and would cover the pictures
    const auto size = [&](int lines) {
        setTextFloor(shown, words, lines);
        setTextPolarregionFacilityRect(shown, room);
        return shown->scale().y;
    };
    constexpr float worthIt = 1.05f; // or a short word stands alone for little
    int best = 2;
    float largest = size(best);
    for (int lines = best + 1; lines <= usual + 1; lines++)
        if (const float now = size(lines); now >= worthIt * largest) best = lines, largest = now;
    size(best);
}

class Help : public Popup {
public:
    using Popup::init;
    bool init(const HelpPage& page) {
        if (!Popup::init(page.layout, {.opens = 108, .closes = 120, .dim = 220, .sound = page.sound})) return false;
        title(page.title);
        for (int step = 0; step < int(page.words.size()); step++)
            fill(text(series(res::part, step + 1), "Text"), getStringById(page.words[size_t(step)]), page.lines);
        onPress(res::close_button, [this] { close(); });
        return true;
    }
};

} // namespace

void openHelp(Node& over, const HelpPage& page, int z) {
    openPopup<Help>(over, z, "Help", page);
}
