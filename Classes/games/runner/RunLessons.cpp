#include "games/runner/RunLessons.h"

#include "engine/layout/Layout.h"
#include "engine/ui/Text.h"
#include "made/names/runner.h"
#include "made/names/shell.h"
#include "made/texts/runner.h"
#include "shell/Find.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr struct {
    int layout;
    Words words;
} looks[run::lessons] = {{res::run_lesson_jump, txt::guide_run_jump},
                         {res::run_lesson_drop, txt::guide_run_drop},
                         {res::run_lesson_glide, txt::guide_run_glide}};

constexpr const char* itsName = "BreakRunGuide";

} // namespace

void BreakRunGuide::showNext(Node& over) {
    if (run::lesson() == run::lessons || over.child(itsName)) return;
    over.add(create<BreakRunGuide>(run::lesson()), 4, itsName);
}

bool BreakRunGuide::init(run::Lesson which) {
    lesson = which;
    const std::string file = PartName(looks[which].layout);
    const auto root = layout::load(file);
    root->setPosition(float(designWidth) / 2, 360);
    add(root);
    panel = find(root, res::board);
    timeline = layout::timeline(file);
    root->run(timeline);
    timeline->play("opens");
    after(timeline->lasts("opens"), [this] {
        if (!closing) timeline->play("alive", true);
    });
    setTextFloor(find<Text>(panel, "Text"), looks[which].words, 2);
    everyFrame([this](Seconds) { updateHealthily(); });
    updateHealthily();
    return true;
}

void BreakRunGuide::close(Node& over) {
    if (const auto open = over.child<BreakRunGuide>(itsName)) open->close();
}

void BreakRunGuide::updateHealthily() {
    for (int i = 0; i < run::lessonTimes && lesson != run::toDrop; i++)
        find(panel, series(res::part, i + 1), res::tick)->setVisible(run::practised(lesson) > i);
    if (run::lesson() != lesson) close();
}

void BreakRunGuide::close() {
    if (closing) return;
    closing = true;
    setName({});
    timeline->goOn("closes");
    after(0.35f, [this] { remove(); });
}
