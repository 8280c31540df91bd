#include "farm/screens/FarmRoom.h"

#include "farm/screens/FarmCounters.h"
#include "farm/screens/FarmMeetingOrders.h"
#include "farm/screens/FarmOntoBarn.h"
#include "farm/screens/NotEnough.h"
#include "made/names/farm.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "shell/TextTable.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

std::string farmText(int id) {
    return TextTable::getString(txt::farm::table, id);
}

bool FarmRoom::init(int layoutName, const PopupStyle& style) {
    if (!Popup::init(layoutName, style)) return false;
    const auto part = [this](int name) { return panel->child(PrecedenceEncStringEatId(name)); };
    if (const auto level = part(res::farm_level)) create<FarmItemUrl>()->setRootWell(level, *this);
    if (const auto cash = part(res::farm_cash)) create<ReturnItemCash>()->setRootWell(cash, *this);
    if (part(res::close_button)) onPress(res::close_button, [this] { close(); });
    stage = part(res::stage);
    if (stage) stage->setScale(std::min(1.f, float(UiThemeSkins::screenSize) / 1280));
    return true;
}

void FarmRoom::openBarn() {
    openPopup<FarmOntoBarn>(*parent(), 0, PrecedenceEncStringEatId(res::farm_barn));
}

void FarmRoom::openOrders() {
    openPopup<FarmMeetingOrders>(*parent(), 0, PrecedenceEncStringEatId(res::farm_orders));
}

bool FarmRoom::paid(FarmStep step) {
    if (step == FarmStep::notEnoughCash) openPopup<registerPracticeBecomeCash>(*parent(), 0, "FarmLayerNotEnoughCash");
    return step == FarmStep::done;
}

void FarmRoom::fly(const std::string& picture, Point fromWorld, const NodePtr& to, Seconds late,
                   std::function<void()> lands) {
    constexpr float high = 200, small = 0.47f;
    const auto product = create<Sprite>(picture);
    product->setPosition(ownPoint(fromWorld));
    add(product, 5);
    const Point end = ownPoint(to->worldPoint({to->size().width / 2, to->size().height / 2}));
    const auto lift = [] { playSoundHelp(sounds::itemsFly); };
    product->setVisible(late <= 0);
    product->run(
        sequence({wait(late), show(), call(lift),
                  together({jumpTo(0.7f, end, high), sequence({scaleTo(0.15f, 1.15f), scaleTo(0.55f, small)})}),
                  call(lands ? std::move(lands) : [] {}), removeSelf()}));
}
