#include "farm/screens/FarmCounters.h"

#include <algorithm>

#include "farm/model/FarmBusiness.h"
#include "made/names/farm.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "player/Rewards.h"
#include "player/ShownLater.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;

// ---- Level

void FarmItemUrl::setRootWell(const NodePtr& root, Node& parent) {
    const auto plate = bodyOf(root);
    level = find<Text>(plate, res::mark, "Text");
    experience = find<Text>(plate, res::experience);
    bar = find<LoadingBar>(plate, res::progress);
    parent.add(shared_from_this());
    on(FarmRowProgram::experienceChanged, [this] { updateHealthily(); });
    updateHealthily();
}

void FarmItemUrl::updateHealthily() {
    const int now = FarmRowProgram::level(), need = FarmRowProgram::EnclosingExp(now);
    const int has = std::min(FarmRowProgram::exp(), need); // what is over counts with the next level
    setTextFloor(level, std::to_string(now + 1));
    setTextFloor(experience, outOf(has, need));
    bar->setPercent(float(has) * 100 / float(need));
}

// ---- Cash

void ReturnItemCash::setRootWell(const NodePtr& itsRoot, Node& parent) {
    root = bodyOf(itsRoot);
    parent.add(shared_from_this());
    on(FarmRowProgram::cashChanged, [this] { updateHealthily(); });
    updateHealthily();
}

void ReturnItemCash::updateHealthily() {
    setAmount(root, ShownLater::landed(FarmRowProgram::FileCount(), FarmRowProgram::cashChanged));
}
