#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"
#include "farm/model/FarmBusiness.h"
#include "farm/model/FarmProgress.h"
#include "farm/screens/FarmLessons.h"

namespace {

void yard(Evening& player) {
    if (player.sometimes(40)) return player.hammer("FarmLayerFactories/collect_all");
    if (player.sometimes(40)) return player.tap("FarmLayerFactories/orders_button");
    player.hammer(player.sometimes(50) ? "FarmLayerFactories/factory0" : "FarmLayerFactories/close_button");
}

void bake(Evening& player) {
    const auto at = [](const char* node) {
        const auto point = screen::middle(screen::find(node));
        return engine::format("%.0f %.0f", point.x, point.y);
    };
    player.hands.run("press " + at("farm_factory/choice0"));
    player.hands.run("drag " + at("farm_factory/queue_place1"));
    player.hands.run("release " + at("farm_factory/queue_place1"));
    player.hands.wait(player.look);
}

void factory(Evening& player) {
    bake(player);
    if (player.inFront() != "farm_factory") return; // too little cash
    if (screen::seen("farm_factory/shelf_place0/good") && player.sometimes(60))
        return player.hammer("farm_factory/shelf_place0");
    if (player.sometimes(30) && screen::seen("farm_factory/speed_up_button"))
        return player.hammer("farm_factory/speed_up_button");
    if (player.sometimes(50)) player.hammer("farm_factory/close_button");
}

void expectPay(Evening& player, int order) {
    Books::Changes pays;
    for (const Item& reward : FarmRowProgram::readCall(order).rewards) player.books.gets(reward, pays);
    player.books.expect("an order", pays);
}

void orders(Evening& player) {
    for (int order = 0; order < farm::orders; order++) {
        const std::string button = engine::format("farm_orders/order_card%d/deliver_button", order);
        if (!screen::seen(button)) continue;
        expectPay(player, order);
        player.hammer(button);
        return player.books.settle();
    }
    player.hammer("farm_orders/close_button");
}

/// The first lesson waits for a bread on the belt; the last one delivers it.
void learn(Evening& player) {
    if (screen::seen("farm_factory") && !screen::enabled("LayerGuide/button")) bake(player);
    if (screen::seen("farm_orders") && FarmProgress::ModelingIndex() > lessons::deliverIt) expectPay(player, 0);
}

const Habit all{"FarmLayerFactories", yard};
const Habit one{"farm_factory", factory};
const Habit market{"farm_orders", orders};
const LessonHabit firstBread{learn};

} // namespace
