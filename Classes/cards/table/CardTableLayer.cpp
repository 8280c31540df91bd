#include "cards/table/CardTableLayer.h"

#include <algorithm>

#include "Young/Effects.h"
#include "Young/Random.h"
#include "Young/Sound.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/layout/Layout.h"
#include "shell/Bridge.h"

using namespace engine;

bool LayerCardTable::init(LevelData level, int levelNumber, std::shared_ptr<Outside> surroundings) {
    current = this;
    around = std::move(surroundings);
    table.emplace(std::move(level), levelNumber, around.get(), unsigned(chance::number()));
    everyFrame([this](Seconds dt) {
        table->advance(dt);
        show();
    });
    on("restart_game", [this] { startLevel(); });
    begin(); // shown with the first frame, when everybody who wants to hear of it is there
    if (canMillionAd()) MacaoMesseageToAndroid(messages::levelBegins);
    return true;
}

LayerCardTable::~LayerCardTable() {
    if (current == this) current = nullptr;
}

// ---- What the player does

void LayerCardTable::TelegraphTaped(int id) {
    table->tap(id);
    show();
}

void LayerCardTable::undo(std::function<bool()> pays) {
    if (table->wasteCards().empty()) return;
    const auto lies = [meant = table->wasteCards().back()](const CardTable& rules) {
        return !rules.wasteCards().empty() && rules.wasteCards().back() == meant;
    };
    whenReady([lies](const CardTable& rules) { return rules.canUndo() || !lies(rules); },
              [this, lies, pays = std::move(pays)] {
                  if (!lies(*table) || (pays && !pays())) return;
                  table->undo();
                  show();
              });
}

void LayerCardTable::CommentBLCards(int count, Seconds delay) {
    table->addStockCards(count, delay);
    show();
}

void LayerCardTable::placeJokerOnWaste(Point world) {
    jokerFrom = ownPoint(world);
    table->placeJokerOnWaste();
    show();
}

void LayerCardTable::giveUp() {
    table->giveUp();
}

void LayerCardTable::startLevel() {
    begin();
    show();
}

void LayerCardTable::begin() {
    table->startLevel();
    // The statistics learn of one start in ten.
    if (const int level = table->levelNumber(); chance::number() % 10 == 9)
        ToeEventNew("level_reach" + std::to_string(level / 100), format("%03d@%d", level, table->attemptCount));
}

void LayerCardTable::whenReady(std::function<bool(const CardTable&)> ready, std::function<void()> then) {
    constexpr const char* wish = "wish";
    if (ready(*table)) return then();
    everyFrame(
        [this, ready = std::move(ready), then = std::move(then)](Seconds) {
            const bool over = table->outcome() != Outcome::playing;
            if (!over && !ready(*table)) return;
            stopTick(wish);
            if (!over) then();
        },
        wish);
}

// ---- What happens

void LayerCardTable::tell(const NodePtr& listener, std::function<void(const Happening&)> call) {
    listeners.push_back({listener, std::move(call)});
}

void LayerCardTable::show() {
    // A new attempt begins with `starts`. When somebody starts one at what they hear, the rest is history.
    const auto happenings = table->happenings();
    int attempt = attempts;
    for (const Happening& happening : happenings) {
        if (attempt != attempts) return;
        attempt += happening.what == What::starts;
        show(happening);
    }
}

void LayerCardTable::show(const Happening& happening) {
    if (happening.what == What::starts) {
        clear();
        attempts++;
    }
    if (happening.card != noCard) card(happening.card).refresh(table->card(happening.card));
    const CardLook::Event* event = looks::eventOf(happening.what);
    if (happening.sound && !(event && event->sound == CardLook::Event::itself)) playSoundHelp(happening.sound);
    if (event) event->show(*this, happening);
    std::erase_if(listeners, [](const Listener& l) { return l.node.expired(); });
    const auto listening = listeners; // one of them may bring others
    for (const Listener& listener : listening) listener.call(happening);
}

void LayerCardTable::clear() {
    removeChildren(); // also what still flies about
    nodes.clear();
}

// ---- The cards

NodeCard& LayerCardTable::card(int id) {
    if (size_t(id) >= nodes.size()) nodes.resize(size_t(id) + 1);
    return nodes[size_t(id)] ? *nodes[size_t(id)] : renew(id);
}

NodeCard& LayerCardTable::renew(int id) {
    auto& node = nodes[size_t(id)];
    if (node) node->remove();
    node = looks::cardFactory(table->card(id));
    node->onTap([this, id] { TelegraphTaped(id); });
    add(node);
    rest(id);
    node->setVisible(table->card(id).phase != Phase::gone);
    return *node;
}

float LayerCardTable::pilesHeight() const {
    // A phone has its gesture bar at the lower edge.
    return Stage::get().size().width >= 1280 ? -238 : -265;
}

Point LayerCardTable::stockPosition(int index) const {
    constexpr int places = 14;
    return {-64 - 10 * float(std::min(index, places)), pilesHeight()};
}

Point LayerCardTable::wastePosition() const {
    return {74, pilesHeight()};
}

int LayerCardTable::stockZOrder(int index) const {
    return int(table->stockCards().size()) - index + 60;
}

Point LayerCardTable::home(const Card& card) const {
    const auto& stock = table->stockCards();
    if (const auto place = std::ranges::find(stock, card.id); place != stock.end())
        return stockPosition(int(place - stock.begin()));
    if (std::ranges::find(table->wasteCards(), card.id) != table->wasteCards().end()) return wastePosition();
    return {card.x, card.y};
}

void LayerCardTable::rest(int id) {
    const Card& data = table->card(id);
    NodeCard& node = card(id);
    const bool onTable = data.lies();
    node.stopActions();
    node.setInPlace(true);
    node.setPosition(home(data));
    node.setRotation(onTable ? float(data.r) : 0);
    node.setScale(1);
    node.setSkew(0, 0);
    node.setOpacity(255);
    node.setVisible(true);
    if (onTable) node.setZ(std::min(data.z, flyingZ - 1));
    node.show(data.showsFace() ? ShowFront : onTable ? ShowBack : ShowStock);
}

void LayerCardTable::toMiddle(int id, Seconds time, float scale) {
    NodeCard& node = card(id);
    node.stopActions();
    node.setZ(flyingZ - 1);
    node.run(together({moveTo(time, {0, 0}), rotateTo(time, 0), scaleTo(time, scale)}));
}

void LayerCardTable::arrangeStock(Seconds time) {
    constexpr int arranging = 1;
    const auto& stock = table->stockCards();
    for (int i = 0; i < int(stock.size()); i++) {
        NodeCard& node = card(stock[size_t(i)]);
        node.setZ(stockZOrder(i));
        node.stopAction(arranging); // there may be a new place before it has reached its last one
        if (node.inPlace()) node.run(moveTo(time, stockPosition(i)), arranging);
    }
}

void LayerCardTable::arrangeWaste() {
    const auto& waste = table->wasteCards();
    bool hidden = false;
    for (int i = int(waste.size()) - 1; i >= 0; i--) {
        const int id = waste[size_t(i)];
        if (table->card(id).phase != Phase::waste) continue;
        card(id).setVisible(!hidden);
        card(id).setZ(i + 1);
        hidden = true;
    }
}

// ---- Effects

NodePtr LayerCardTable::playLayoutEffect(const PartName& layout, Point at, int z) {
    const auto effect = showOneShotLayout(*this, layout, at, engine::layout::timeline(layout)->length(), 0);
    effect->setZ(z);
    return effect;
}

void LayerCardTable::shake(Seconds time) {
    const auto land = ground.lock();
    if (!land) return;
    constexpr Seconds step = 0.05f;
    constexpr float reach = 10;
    // No further than the picture covers the screen.
    const Size screen = Stage::get().size();
    const Point middle{screen.width / 2, screen.height / 2};
    const float across = std::min(reach, land->size().width * land->scale().x / 2 - middle.x);
    const float upright = std::min(reach, land->size().height * land->scale().y / 2 - middle.y);
    Steps steps;
    for (int i = 0; float(i) * step < time; i++)
        steps.push_back(
            moveTo(step, middle + Point{across * std::sin(float(i) * 2), upright * std::cos(float(i) * 3)}));
    steps.push_back(moveTo(step, middle));
    land->stopActions();
    land->run(sequence(std::move(steps)));
}

Point LayerCardTable::placeOf(const std::weak_ptr<Node>& node, Point otherwise) const {
    const auto there = node.lock();
    return there ? ownPoint(there->worldPoint({there->size().width / 2, there->size().height / 2})) : otherwise;
}
