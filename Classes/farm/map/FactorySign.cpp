/*
 * Shows the state of one factory on its sign, and opens the factory from the sign or the house.
 * The constructor finds the parts and hides both buttons until show turns them on. While they are
 * hidden, refresh and keepInSight do nothing, so show refreshes as it turns them on.
 */
#include "farm/map/FactorySign.h"

#include "Young/Effects.h"
#include "farm/model/FarmBusiness.h"
#include "made/names/farm_map.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "shell/Amounts.h"
#include "shell/Find.h"

using namespace engine;

FactorySign::FactorySign(const NodePtr& s, const std::shared_ptr<Button>& h, FarmFactoryType f,
                         const std::function<void(FarmFactoryType)>& open)
    : factory(f), sign(s), house(h), onRoof(s->position()) {
    nodeRunActual(sign, PartName(res::factory_sign), 0, 150, true);
    bubble = find<Button>(sign, "Node", res::button);
    ready = find(bubble, "ok");
    idle = find(bubble, "add");
    working = find(bubble, res::factory_time);
    left = find<Text>(working, res::countdown);
    for (const auto& pressed : {bubble, house}) pressed->onPress([open, f] { open(f); });
    show(false);
}

void FactorySign::show(bool on) {
    sign->setVisible(on);
    house->setVisible(on);
    if (on) refresh();
}

void FactorySign::refresh() {
    if (!sign->visible()) return;
    // Work goes first: a factory that works shows its time even if something is ready. Just one of
    // the three marks is visible.
    const bool works = FarmRowProgram::factoryIsFunction(factory),
               full = FarmRowProgram::factoryTopSentence(factory) > 0;
    working->setVisible(works);
    ready->setVisible(!works && full);
    idle->setVisible(!works && !full);
    if (works) left->setString(getTimeCreationShort(FarmRowProgram::secondsLeft(factory)));
}

void FactorySign::keepInSight() {
    constexpr float highest = 600, tall = 160;
    if (!sign->visible()) return;
    // Back to the roof first, or a sign that once slid down would never climb up again.
    sign->setPosition(onRoof);
    // With its top at 650, the sign goes down by 50.
    const float over = sign->worldPoint({0, tall}).y - highest;
    if (over > 0) sign->setPosition(sign->positionFor(sign->worldPosition() - Point{0, over}));
}
