#include "games/express/ExpressScreen.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "events/HelpPage.h"
#include "events/RewardShow.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/express.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/treasure_express.h"
#include "made/texts/general.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
namespace words = txt::treasure_express;

namespace {

const GuideProgress known = storedUnder("te_guide");
constexpr GuideStep itsIcon{.text = words::guide_icon, .textY = 500, .turn = 90, .hand = {90, 0}};
constexpr GuideStep itsButton{.text = words::guide_spin, .lines = 1, .textY = 620, .turn = 180, .hand = {0, -90}};
constexpr GuideStep itsTrain{.text = words::guide_full, .hand = {0, 90}, .reach = anywhere};

constexpr HelpPage help{res::express_help, {words::help_tickets, words::help_spin, words::help_full}};

/// An item without its amount.
NodePtr picture(const Item& item) {
    constexpr float small = 0.62f;
    const auto shown = ItemService::getNode(item.item, item.count, 0, false);
    find(shown, "Text")->setVisible(false);
    shown->setScale(small);
    return shown;
}

/// There's more of it behind the first one.
void heapUp(const NodePtr& holder, const Item& item) {
    for (const int side : {-1, 1}) {
        const auto more = picture(item);
        more->setPosition(float(28 * side), -8);
        more->setRotation(float(14 * side));
        holder->add(more, -1);
    }
}

} // namespace

void LayerAgeSidebysideExpress::open(Node& home) {
    openPopup<LayerAgeSidebysideExpress>(home, 0, res::LayerTreasureExpress);
}

bool LayerAgeSidebysideExpress::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow(known, 0, itsIcon, {icon});
}

void LayerAgeSidebysideExpress::thank(Node& scene, const Product& paid) {
    showPurchase(scene, paid, [&scene] {
        if (const auto open = scene.child<LayerAgeSidebysideExpress>(PartName(res::LayerTreasureExpress)))
            open->trainCreation();
    });
}

bool LayerAgeSidebysideExpress::init() {
    if (!EventLayer::init(treasureExpress, res::express_board)) return false;
    train = find<Figure>(panel, res::train);
    fitToTablet();
    label(res::spin_button, txt::spin);
    const auto full = find(panel, res::full_group);
    setTextFloor(find<Text>(full, res::message), words::full_train, 2);
    const auto again = find<Button>(full, res::load_button);
    setTextFloor(find<Text>(again, "Text"), words::new_load);
    setTextFloor(find<Text>(again, res::load_free, "Text"), txt::free);
    setAmount(find(again, res::price), express::refreshPrice);
    for (int i = 0; i < express::slots; i++) setReward(slot(i), express::prize(i));
    onPress(res::spin_button, sounds::confirm, [this] { press(); });
    onPress(again, nullptr, [this] { loadAnew(); });
    onPress(res::buy_button, sounds::confirm, express::buy);
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    on(express::changed, [this] { showTickets(); });
    updateHealthily();
    after(1 / 3.f, [this] { teach(); });
    return true;
}

/// The train makes room for the button that buys it.
void LayerAgeSidebysideExpress::fitToTablet() {
    constexpr float smaller = 0.74f, aside = 48;
    if (layoutShift() >= 0) return;
    train->setScale(smaller);
    train->setPosition(train->position() - Point{aside, 0});
}

NodePtr LayerAgeSidebysideExpress::slot(int which) const {
    return find(panel, series(res::part, which + 1));
}
NodePtr LayerAgeSidebysideExpress::wagon(int which) const {
    return find(train->drawn(), series(res::wagon, which + 1));
}

void LayerAgeSidebysideExpress::light(int which) {
    const auto shines = find(panel, res::group, res::ring_light);
    shines->setPosition(shines->positionFor(slot(which)->worldPosition()));
}

void LayerAgeSidebysideExpress::updateHealthily() {
    light(express::litSlot());
    showWagons();
    showButtons();
}

void LayerAgeSidebysideExpress::showWagons() {
    const auto load = express::load();
    for (int i = 0; i < express::wagons; i++) {
        const bool loaded = i < int(load.size());
        for (const int part : {res::holder, res::badge}) find(wagon(i), part)->setVisible(loaded);
        if (!loaded) continue;
        setReward(wagon(i), load[size_t(i)]);
        heapUp(find(wagon(i), res::holder), load[size_t(i)]);
    }
    setTextFloor(text(res::buy_button, res::tally, "Text"), format("%d/%d", express::loaded(), express::wagons));
}

void LayerAgeSidebysideExpress::showButtons() {
    const bool full = express::isFull(), free = express::freeRefreshes() > 0;
    const auto buys = button(res::buy_button);
    showTickets();
    button(res::spin_button)->setVisible(!full);
    const auto sign = find(panel, res::full_group);
    if (full && !sign->visible()) sign->run(sequence({scaleTo(0, 0), ease(Ease::backOut, scaleTo(0.33f, 1))}));
    sign->setVisible(full);
    find(panel, res::full_group, res::load_button, res::load_free)->setVisible(free);
    find(panel, res::full_group, res::load_button, res::price)->setVisible(!free);
    setPrice(buys, express::product());
    buys->setUsable(full);
}

void LayerAgeSidebysideExpress::press() {
    if (const auto spun = express::spin()) return spin(*spun);
    hint(getStringById(txt::run_no_tickets));
}

void LayerAgeSidebysideExpress::loadAnew() {
    constexpr Seconds notYet = 0.4f;
    if (!express::refresh()) return;
    playSoundHelp("quillmoor_ove_deploy");
    updateHealthily();
    button(res::spin_button)->setEnabled(false); // it comes up under a hurried thumb
    after(notYet, [this] { button(res::spin_button)->setEnabled(true); });
}

/// The light runs, and slows down over its last steps.
void LayerAgeSidebysideExpress::spin(const express::Spin& spun) {
    constexpr Seconds fastest = 0.075f, stands = 0.4f, flies = 0.8f;
    constexpr int slows = 8;
    beginStory();
    Steps way;
    for (int left = spun.steps - 1; left >= 0; left--) {
        const int next = (spun.slot - left + spun.steps * express::slots) % express::slots;
        way.push_back(wait(fastest * float(std::max(slows - left, 1))));
        way.push_back(call([this, next, left] { ReviewMove(next, left); }));
    }
    way.push_back(wait(stands));
    way.push_back(call([this, spun] { stop(spun.slot); }));
    way.push_back(wait(flies));
    way.push_back(call([this] {
        endStory();
        updateHealthily();
        find(wagon(express::loaded() - 1), res::badge)->run(sequence({scaleTo(0.1f, 1.3f), scaleTo(0.2f, 1)}));
        teach();
    }));
    run(sequence(way));
}

void LayerAgeSidebysideExpress::ReviewMove(int next, int left) {
    constexpr int fades = 24;
    const auto from = find(panel, res::group, res::ring_light)->position();
    showOneShotLayout(*find(panel, res::group), PartName(res::express_trail), from, fades, 0);
    light(next);
    const double now = Stage::get().time();
    if (std::exchange(heard, now) == now) return; // a tap hurries it: all steps at once make one sound
    playSoundHelp(left ? "quillmoor_bac_iterative" : "quillmoor_imp_worker");
}

/// The prize flies into the next wagon.
void LayerAgeSidebysideExpress::stop(int at) {
    constexpr float high = 70;
    playSoundHelp("quillmoor_opt_manmen");
    slot(at)->run(sequence({scaleTo(0.12f, 1.15f), scaleTo(0.2f, 1)}));
    const auto prize = picture(express::prize(at));
    prize->setPosition(slot(at)->position());
    panel->add(prize);
    const auto place = find(wagon(express::loaded() - 1), res::holder)->worldPosition();
    prize->run(sequence({wait(0.2f), jumpTo(0.6f, panel->ownPoint(place), high), removeSelf()}));
}

/// What was paid for leaves, and the train comes back for the next prizes.
void LayerAgeSidebysideExpress::trainCreation() {
    constexpr Seconds drives = 2, rests = 0.5f;
    if (isTelling() || express::loaded() || !find(wagon(0), res::badge)->visible()) return; // it has left already
    const Point station = train->position();
    const float away = float(designWidth);
    const auto drive = [=](float from, float to, Ease how) {
        return sequence({place(station + Point{from, 0}), ease(how, moveTo(drives, station + Point{to, 0}))});
    };
    find(panel, res::full_group)->setVisible(false);
    button(res::buy_button)->setUsable(false);
    beginStory();
    train->play("drives", true);
    playSoundHelp("quillmoor_gra_basket");
    train->run(sequence({drive(0, -away, Ease::sineIn), wait(rests), call([this] {
                             showWagons();
                             playSoundHelp("quillmoor_wat_those");
                         }),
                         drive(away, 0, Ease::sineOut), call([this] {
                             train->play("stands", true);
                             endStory();
                             updateHealthily();
                         })}));
}

void LayerAgeSidebysideExpress::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide) return;
    if (!express::isFull())
        guide->tryShow(known, 1, itsButton, {button(res::spin_button)});
    else
        guide->tryShow(known, 2, itsTrain, {button(res::buy_button), train}, [] {});
}
