#include "passes/adventure/TaskLooks.h"

#include "engine/graphics/Sprite.h"
#include "engine/ui/Widgets.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "shell/Find.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

constexpr const char* drawn[] = {"will",        "lookup",   "buy",         "child",   "roof",   "fork", "must",
                                 "approximate", "protocol", "inheritance", "fishing", "client", "tired"};

float percent(int done, int target) {
    return 100 * float(done) / float(target);
}

} // namespace

void showTaskOn(const NodePtr& row, const pass::Task& task, int done) {
    const std::string picture = drawn[int(task.kind)];
    find<Sprite>(row, res::picture)->setPicture("eulerian/passenger/business/modu_" + picture + ".png");
    find(row, res::tick)->setVisible(false);
    find<LoadingBar>(row, res::bar)->setPercent(percent(done, task.target));
    setTextFloor(find<Text>(row, res::label), outOf(done, task.target));
}

void fillTaskOn(const NodePtr& row, const pass::Task& task, Seconds lasts) {
    find<LoadingBar>(row, res::bar)->run(percentTo(lasts, percent(task.done, task.target)));
    row->run(follow(lasts, float(task.seen), float(task.done), [row = row.get(), target = task.target](float now) {
        setTextFloor(find<Text>(row->shared_from_this(), res::label), outOf(int(now), target));
    }));
}
