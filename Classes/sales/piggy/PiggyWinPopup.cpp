#include "sales/piggy/PiggyWinPopup.h"

#include <algorithm>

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
} // namespace

bool LayerCommunicationBankMirror::init(int before, int fallen, std::function<void()> then) {
    const bool first = !known.get();
    if (!Popup::init("level/must_checkin.csb")) return false;
    held = before;
    amount = fallen;
    goOn = std::move(then);
    show(amount);
    image(res::pig)->setPicture(pigWith(piggy::count()));
    setTextFloor(text(res::piggy_hint, "Text"), txt::piggy_hint, 3);
    setPrice(find(panel, res::price), piggyBank.sales[0].products[0].number);
    onPress(res::close_button, nullptr, [this] { understand(); });
    if (first)
        after(0.54f, [this] { explain(); });
    else
        again();
    return true;
}

/// So many are still to fall.
void LayerCommunicationBankMirror::show(int left) {
    setAmount(find(panel, res::amount), left);
    setAmount(find(panel, res::total), std::min(held + amount - left, piggy::fullCoinsCount));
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
    hint->setVisible(false);
    timeline->play("pours");
    pour(0.05f, 1.2f, 1);
}

/// Who knows it sees all of it in a second.
void LayerCommunicationBankMirror::again() {
    constexpr float quick = 2.5f;
    timeline->play("both");
    timeline->setSpeed(quick);
    pour(0.2f, 0.45f, 0.35f);
}

/// One amount runs down and the other up while the coins fall.
void LayerCommunicationBankMirror::pour(Seconds begins, Seconds falls, Seconds rests) {
    playSoundHelp("quillmoor_doc_mixup");
    run(sequence({wait(begins), follow(falls, float(amount), 0, [this](float left) { show(int(left)); }),
                  call([] { playSoundHelp("quillmoor_com_sadly"); })}));
    tell(begins + falls + rests, [this] {
        timeline->setSpeed(1);
        close(goOn);
    });
}
