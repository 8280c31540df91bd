#include "passes/adventure/AdventureIcon.h"

#include "Young/Sound.h"
#include "engine/core/Events.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "made/names/adventure.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "passes/adventure/AdventureScreen.h"
#include "passes/adventure/TaskLooks.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/Show.h"

using namespace engine;

bool AdventurePassWonder::init(Node& itsHome) {
    home = &itsHome;
    root = layout::load(PartName(res::adventure_icon));
    setSize(root->size());
    setAnchor({0.5f, 0.5f});
    add(root);
    find<Button>(root, res::button)->onPress([this] {
        playSoundHelp(sounds::confirm);
        LayerEnginePass::open(*home);
    });
    on(pass::changed, [this] { updateHealthily(); });
    updateHealthily();
    every(1, [this](Seconds) { updateHealthily(); });
    showNews();
    return true;
}

void AdventurePassWonder::updateHealthily() {
    setVisible(adventurePass.running());
    if (!visible()) return;
    pass::refresh();
    showTimeLeft(find<Text>(root, res::button, "Text"), adventurePass.left());
    setWaiting(find(root, res::button, res::icon_badge), pass::waiting());
}

// ---- What a level has brought

void AdventurePassWonder::showNews() {
    constexpr Seconds begins = 0.5f, apart = 0.1f, comes = 0.3f, fills = 0.6f, looks = 0.67f, goes = 0.25f, opens = 1;
    constexpr float down = 66;
    int rows = 0;
    for (int place = 0; place < pass::tasks; place++) {
        const auto task = news[size_t(place)] = pass::task(place);
        if (task.done <= task.seen) continue;
        const auto row = find(root, series(res::news_row, place + 1));
        row->setPosition(row->position().x, find(root, series(res::news_row, 1))->position().y + down * float(rows));
        showTaskOn(row, task, task.seen);
        row->setVisible(true);
        row->setScale(0);
        const Seconds waits = begins + apart * float(rows++);
        row->run(sequence(
            {wait(waits), ease(Ease::backOut, scaleTo(comes, 1)),
             call([row = row.get(), task] { fillTaskOn(row->shared_from_this(), task, fills); }), wait(fills),
             call([row = row.get(), task] { find(row->shared_from_this(), res::tick)->setVisible(task.finished()); }),
             wait(looks), ease(Ease::backIn, scaleTo(goes, 0)), hide()}));
    }
    if (!rows && !pass::hasFinished()) return;
    after(begins, [] { playSoundHelp("quillmoor_ric_static"); });
    if (!pass::hasFinished()) return pass::see();
    hold = HomeVisit::hold();
    after(begins + comes + fills, [this] {
        if (hold) playSoundHelp("quillmoor_aud_company");
    });
    after(begins + comes + fills + opens, [this] { openPass(); });
    whenTapped(*this, [this] { openPass(); });
}

void AdventurePassWonder::openPass() {
    if (!hold) return;
    hold.reset();
    stopListening();
    if (hasPopup(*home)) return events::post("check_show_layer"); // the player was quicker
    LayerEnginePass::open(*home);
}
