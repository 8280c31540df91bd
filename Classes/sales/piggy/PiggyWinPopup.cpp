#include "sales/piggy/PiggyWinPopup.h"

#include "Young/Settings.h"
#include "made/names/parts.h"
#include "made/names/piggy.h"
#include "made/names/shell.h"
#include "made/texts/piggy.h"
#include "player/Rewards.h"
#include "sales/piggy/PiggyBank.h"
#include "sales/piggy/PiggyScreen.h"
#include "shell/Texts.h"

using namespace engine;

namespace {
const StoredNumber known("piggy_guide", 0, {0, 1});
constexpr const char* coinsFall = "quillmoor_doc_mixup";
} // namespace

bool LayerCommunicationBankMirror::init(int fallen, std::function<void()> then) {
    const bool first = !known.get();
    if (!Popup::init("level/must_checkin.csb")) return false;
    amount = fallen;
    goOn = std::move(then);
    setAmount(find(panel, res::amount), amount);
    setAmount(find(panel, res::total), piggy::count());
    image(res::pig)->setPicture(pigWith(piggy::count()));
    setTextFloor(text(res::piggy_hint, "Text"), txt::piggy_hint, 3);
    onPress(res::close_button, nullptr, [this] { understand(); });
    if (first)
        after(0.54f, [this] { explain(); });
    else
        again();
    return true;
}

void LayerCommunicationBankMirror::explain() {
    known.set(1);
    find(panel, res::piggy_hint)->setVisible(true);
}

/// They have read it.
void LayerCommunicationBankMirror::understand() {
    const auto hint = find(panel, res::piggy_hint);
    if (!hint->visible()) return;
    playSoundHelp(sounds::click);
    playSoundHelp(coinsFall);
    hint->setVisible(false);
    timeline->play("pours");
    pour(0.06f, 2.6f);
}

/// Who knows it needn't tap.
void LayerCommunicationBankMirror::again() {
    constexpr Seconds comes = 0.6f;
    timeline->play("both");
    after(comes, [] { playSoundHelp(coinsFall); });
    pour(comes, 3.14f);
}

/// What falls in runs down in five steps.
void LayerCommunicationBankMirror::pour(Seconds begins, Seconds all) {
    constexpr int steps = 5;
    constexpr Seconds apart = 0.1f, lands = 0.78f, closes = 1 / 3.f;
    for (int step = 1; step <= steps; step++)
        after(begins + apart * float(step - 1),
              [this, left = amount * (steps - step) / steps] { setAmount(find(panel, res::amount), left); });
    after(begins + apart * (steps - 1) + lands, [] { playSoundHelp("quillmoor_com_sadly"); });
    tell(all - closes, [this] { close(goOn); });
}
