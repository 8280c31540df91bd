#include "farm/screens/FarmRoom.h"

#include <utility>

#include "engine/core/Stage.h"
#include "farm/screens/BarnScreen.h"
#include "farm/screens/FarmCounters.h"
#include "farm/screens/FarmLevelUpPopup.h"
#include "farm/screens/NotEnough.h"
#include "farm/screens/OrdersScreen.h"
#include "made/names/farm.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

bool FarmRoom::init(int layoutName, const PopupStyle& style) {
    if (!Popup::init(layoutName, style)) return false;
    const auto part = [this](int name) { return panel->child(PartName(name)); };
    if (const auto level = part(res::farm_level)) create<FarmItemUrl>()->setRootWell(level, *this);
    if (const auto cash = part(res::farm_cash)) create<ReturnItemCash>()->setRootWell(cash, *this);
    if (part(res::close_button)) {
        onPress(res::close_button, [this] { // who leaves while an order is being paid may have risen by it
            close([this] { MelonFactoryLevelUp::openIfRisen(*parent()); });
        });
    }
    stage = part(res::stage);
    if (stage) stage->setScale(std::min(1.f, float(designWidth) / 1280));
    return true;
}

std::shared_ptr<Text> FarmRoom::setTitle(Words its, float aside) {
    constexpr float counters = 430, doors = 290, widest = 560;
    const auto width = float(designWidth);
    const auto title = text(res::title_board, "Text");
    setTextFloor(title, its);
    setTextPolarregionFacilityRect(title, {std::min(widest, width - counters - doors) - 2 * aside, 86});
    const float left = (width - title->size().width * title->scale().x) / 2 - aside;
    title->setPosition(title->position() + Point{std::max(0.f, counters - left), 0});
    return title;
}

void FarmRoom::openBarn() {
    openPopup<FarmOntoBarn>(*parent(), 0, res::farm_barn);
}

void FarmRoom::openOrders() {
    openPopup<FarmMeetingOrders>(*parent(), 0, res::farm_orders);
}

bool FarmRoom::paid(FarmStep step) {
    if (step == FarmStep::notEnoughCash) openPopup<registerPracticeBecomeCash>(*parent(), 0, "FarmLayerNotEnoughCash");
    return step == FarmStep::done;
}

void FarmRoom::fly(const std::string& picture, Point fromWorld, const NodePtr& to, Seconds late,
                   std::function<void()> lands) {
    constexpr float highest = 200, small = 0.47f, below = 110; // so much below the screen's edge
    const auto product = create<Sprite>(picture);
    product->setPosition(ownPoint(fromWorld));
    add(product, 5);
    const Point end = ownPoint(to->worldPoint({to->size().width / 2, to->size().height / 2}));
    const float middle = (product->position().y + end.y) / 2,
                high = std::clamp(Stage::get().size().height - below - middle, 0.f, highest);
    const auto lift = [] { playSoundHelp(sounds::itemsFly); };
    product->setVisible(late <= 0);
    product->run(sequence({wait(late), show(), call(lift), scaleTo(0.2f, 1.15f),
                           together({jumpTo(0.8f, end, high), scaleTo(0.8f, small)}),
                           call(lands ? std::move(lands) : [] {}), removeSelf()}));
}
