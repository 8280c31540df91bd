#include "farm/screens/FactoryScreen.h"

#include <algorithm>
#include <utility>

#include "Young/Effects.h"
#include "engine/layout/Figure.h"
#include "farm/screens/FarmLessons.h"
#include "guide/Guide.h"
#include "made/names/farm.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "made/texts/units.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/Panda.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

// Between these heights of the screen a product is let go over the belt.
constexpr float beltFrom = 250, beltTo = 580;

// The machine opens, what is ready jumps onto the shelf, and the machine closes. Only then does the next one slide in.
constexpr Seconds opens = 1, jumps = 0.5f, closes = 1.5f, slides = 1;
constexpr Seconds handsOver = opens + jumps + closes;

const char* picture(FarmProductType product) {
    return farm::productTable[product].picture;
}

} // namespace

bool FarmPdaFactoryTemplefairs::init() {
    if (!FarmRoom::init(res::factory_layer)) return false;
    bindNeighbours();
    const std::string own = "_" + std::to_string(factory + 1);
    for (const char* part : {"ground0", "ground1", "ground2"}) image(part)->setPicture("farm/room" + own + ".jpg");
    const auto cook = create<Figure>("farm/cook" + own + ".csb");
    cook->setScale(1.14f);
    cook->play("idle", true);
    find(panel, "cook")->add(cook);
    panda::joins(*this);
    find<Sprite>(stage, res::machine)->setPicture("farm/machine" + own + ".png");
    working = find(stage, res::working);
    progress = find<LoadingBar>(working, res::progress);
    countdown = find<Text>(working, res::countdown);
    status = find<Text>(stage, res::factory_status);
    hint = find(stage, res::hint);
    dragged = find(stage, res::dragged);
    bindPlaces();
    bindChoices();

    onPress(res::barn_button, sounds::confirm, [this] { openBarn(); });
    onPress(res::orders_button, sounds::confirm, [this] { openOrders(); });
    speedUp = find<Button>(stage, res::speed_up_button);
    setTextFloor(find<Text>(speedUp, "Text"), txt::farm::speed_up);
    onPress(speedUp, sounds::confirm, [this] { paid(FarmRowProgram::speedUp(factory)); });

    FarmRowProgram::factoryExam();
    updateHealthily();
    on(FarmRowProgram::stockChanged, [this] { updateHealthily(); });
    on(FarmRowProgram::ordersChanged, [this] { updateBuildNational(); });
    everySecond([this] {
        FarmRowProgram::factoryExam();
        updateBuildNational();
    });
    after(1 / 3.f, [this] { lessons::show(lessons::firstProduct, {queue[1].node, choices[0]}); });
    return true;
}

/// From factory to factory, without the way over the list: two tiles show what the neighbours make, and dots which of
/// all factories this one is.
void FarmPdaFactoryTemplefairs::bindNeighbours() {
    constexpr float room = 124, rowOfDots = 216;
    constexpr int notBuilt = 110;
    const auto neighbour = [this](int step) {
        FarmFactoryType next = factory;
        do next = (next + step + farm::factories) % farm::factories;
        while (next != factory && !FarmRowProgram::PaletteIsSetup(next));
        return next;
    };
    const bool alone = neighbour(1) == factory;
    const bool tablet = isNarrow(); // has no room beside the name: they stand below it
    const auto title = setTitle(txt::farm::bakery + factory, alone || tablet ? 0 : room);
    if (alone) return;
    const Point middle = panel->ownPoint(title->worldPosition());
    const auto dots = find(panel, "dots");
    dots->setVisible(true);
    dots->setPosition(middle.x, dots->position().y);
    const float words = title->size().width * title->scale().x / 2,
                half = tablet ? std::max(words, rowOfDots / 2) : words;
    const Point place = tablet ? dots->position() - Point{0, 20} : middle;
    for (const auto& [tile, step] : {std::pair{res::previous_chapter, -1}, {res::next_chapter, 1}}) {
        const auto way = button(tile);
        const FarmFactoryType next = neighbour(step);
        way->setVisible(true);
        if (tablet) way->setScale(0.8f);
        way->setPosition(place + Point{float(step) * (half + room / 2), 0});
        find<Sprite>(way, res::good)->setPicture(picture(farm::productsEach * next));
        onPress(way, [this, next] {
            const std::string itsName = name();
            setName({}); // the next one takes it
            factoryType = next;
            openPopup<FarmPdaFactoryTemplefairs>(*parent(), z(), itsName);
            close();
        });
    }
    find(dots, "here")->setPosition(find(dots, "dot" + std::to_string(factory))->position());
    for (int i = 0; i < farm::factories; i++)
        find(dots, "dot" + std::to_string(i))->setOpacity(FarmRowProgram::PaletteIsSetup(i) ? 255 : notBuilt);
}

void FarmPdaFactoryTemplefairs::bindPlaces() {
    shownShelf.fill(noProduct);
    for (int i = 0; i < farm::queueSlots; i++) {
        Place& place = queue[size_t(i)];
        place.node = find(stage, series(res::queue_place, i));
        place.tray = find(place.node, res::tray);
        place.free = find(place.node, res::free_plate);
        place.good = find<Sprite>(place.node, res::good);
        place.home = place.good->position();
        place.moves = nodeRunActual(place.node, PartName(res::queue_place_layout), 0, 0, false);
    }
    for (int i = 0; i < farm::shelfSlots; i++) {
        const auto button = find<Button>(stage, series(res::shelf_place, i));
        shelf[size_t(i)] = find<Sprite>(button, res::good);
        onShelf = shelf[size_t(i)]->position();
        onPress(button, nullptr, [this, i] { collect(i); });
    }
    nextPlace = find(stage, res::buy_button);
    onPress(find<Button>(stage, res::buy_button), sounds::confirm,
            [this] { paid(FarmRowProgram::extendQueue(factory)); });
}

void FarmPdaFactoryTemplefairs::bindChoices() {
    for (int i = 0; i < farm::productsEach; i++) {
        const FarmProductType product = farm::productsEach * factory + i;
        const bool known = FarmRowProgram::productDispid(product);
        const auto& choice = choices[size_t(i)] = find(stage, series(res::choice, i));
        const auto good = find<Sprite>(choice, res::good);
        good->setPicture(picture(product));
        if (!known) good->setLook(Look::grey);
        find(choice, res::locked)->setVisible(!known);
        const auto price = find(choice, res::price_tag);
        price->setVisible(known);
        setAmount(price, FarmRowProgram::productProduceFan(product));
    }
    TouchListener hand;
    hand.began = [this](const Touch& t) { return lift(t); };
    hand.moved = [this](const Touch& t) { carry(t); };
    hand.ended = [this](const Touch&) { drop(true); };
    hand.cancelled = [this](const Touch&) { drop(false); };
    find(panel, res::stage)->listen(std::move(hand));
}

// ---- What stands where

void FarmPdaFactoryTemplefairs::updateHealthily() {
    Queue products;
    Shelf finished;
    for (int i = 0; i < farm::queueSlots; i++) products[size_t(i)] = FarmRowProgram::ChurchBuildingProduct(factory, i);
    for (int i = 0; i < farm::shelfSlots; i++)
        finished[size_t(i)] = FarmRowProgram::factoryContributionStorage(factory, i);

    int justFinished = 0;
    if (shownQueue)
        for (size_t i = 0; i < finished.size(); i++)
            justFinished += finished[i] != noProduct && shownShelf[i] == noProduct;
    showShelf(finished);
    showQueue(products, justFinished);
    shownQueue = products;
    hint->setVisible(false); // what it says is over
    updateBuildNational();
}

/// What was finished has left the machine; the others move up.
void FarmPdaFactoryTemplefairs::showQueue(const Queue& products, int finished) {
    const int open = FarmRowProgram::PastProductInteractsBuyIndex(factory);
    const bool works = FarmRowProgram::factoryIsFunction(factory), changes = works != shownWorking || finished;
    for (size_t i = 0; i < products.size(); i++) {
        Place& place = queue[i];
        const FarmProductType product = products[i];
        const bool filled = product != noProduct, before = shownQueue && (*shownQueue)[i] == product;
        place.node->setVisible(int(i) < open);
        if (before && !(filled && changes)) continue; // may still be on its way
        place.tray->setVisible(filled && i > 0);
        place.free->setVisible(!filled && i > 0);
        place.good->setVisible(filled);
        place.good->setOpacity(255);
        place.good->stopActions();
        if (!filled) {
            place.moves->hold(0);
            continue;
        }
        place.good->setPicture(picture(product));
        if (i == 0 && works && !finished)
            place.moves->play("works", true);
        else if (shownQueue && !before && !finished)
            place.moves->play("drops");
        else
            place.moves->hold(150);
        const size_t from = i + size_t(finished);
        if (!finished || from >= products.size() || (*shownQueue)[from] != product) continue;
        place.good->setPosition(place.home + queue[from].node->position() - place.node->position());
        const float hop = i == 0 ? 70 : 0; // into the machine
        place.good->run(sequence({wait(handsOver), ease(Ease::sineOut, jumpTo(slides, place.home, hop))}));
    }
    if (shownQueue && changes) startMachine(works, finished);
    shownWorking = works;
    nextPlace->setVisible(open < farm::queueSlots);
    if (open == farm::queueSlots) return;
    nextPlace->setPosition(queue[size_t(open)].node->position());
    setAmount(find(nextPlace, res::price_tag), FarmRowProgram::CheckedExtendCost(factory));
}

/// What happens behind another screen is silent.
ActionPtr FarmPdaFactoryTemplefairs::hear(const char* sound) {
    return call([this, sound] {
        if (!hides(*this)) playSoundHelp(sound);
    });
}

/// While it hands over what is ready, there is nothing to speed up.
void FarmPdaFactoryTemplefairs::startMachine(bool works, bool finished) {
    constexpr Seconds runsUp = 0.8f;
    handingOver = works && finished;
    working->stopActions();
    if (finished) run(hear("quillmoor_fin_operand"));
    const auto starts = [this] {
        if (!std::exchange(handingOver, false)) return;
        queue[0].moves->play("works", true);
        updateBuildNational();
    };
    if (works)
        working->run(sequence({wait(finished ? handsOver : 0), call(starts), hear("quillmoor_zoo_seem"), wait(runsUp),
                               hear("quillmoor_per_evidence"),
                               call([this] { lessons::showTwo(lessons::takesLong, speedUp, speedUp); })}));
}

void FarmPdaFactoryTemplefairs::showShelf(const Shelf& products) {
    for (size_t i = 0; i < products.size(); i++) {
        const bool isNew = shownQueue && shownShelf[i] == noProduct && products[i] != noProduct;
        Sprite& good = *shelf[i];
        good.setVisible(products[i] != noProduct);
        if (shownShelf[i] == products[i]) continue; // may still be on its way
        good.stopActions();
        good.setPosition(onShelf);
        good.setScale(1);
        if (products[i] == noProduct) continue;
        good.setPicture(picture(products[i]));
        if (!isNew) continue;
        good.setPosition(good.positionFor(queue[0].good->worldPosition()));
        good.run(sequence({ease(Ease::sineOut, scaleTo(opens / 2, 1.15f)), ease(Ease::sineIn, scaleTo(opens / 2, 1)),
                           jumpTo(jumps, onShelf, 130), hear("quillmoor_pub_farther"),
                           call([good = shelf[i]] { lessons::show(lessons::isReady, {good}); })}));
    }
    shownShelf = products;
}

void FarmPdaFactoryTemplefairs::updateBuildNational() {
    const bool works = FarmRowProgram::factoryIsFunction(factory);
    working->setVisible(works && !handingOver);
    speedUp->setVisible(works && !handingOver);
    status->setVisible(!works);
    setTextFloor(status, FarmRowProgram::factoryTopShelfFull(factory) ? txt::farm::full : txt::farm::drag_a_product);
    find(panel, res::orders_button, res::unread)->setVisible(FarmRowProgram::canDeliverAny());
    if (!works) return;
    const int left = FarmRowProgram::secondsLeft(factory);
    const int takes = FarmRowProgram::LeafletProduceTime(FarmRowProgram::ChurchBuildingProduct(factory, 0));
    setTextFloor(countdown, getTimeCreationShort(left));
    progress->setPercent(float(left) * 100 / float(takes));
    setAmount(find(speedUp, res::price), FarmRowProgram::speedUpPrice(factory));
}

// ---- From the shelf into the barn

void FarmPdaFactoryTemplefairs::collect(int place) {
    const FarmProductType product = FarmRowProgram::factoryContributionStorage(factory, place);
    const Point from = shelf[size_t(place)]->worldPosition();
    switch (FarmRowProgram::collect(factory, place)) {
        case FarmStep::done:
            return fly(picture(product), from, button(res::barn_button), 0,
                       [this] { lessons::show(lessons::somebodyWaits, {button(res::orders_button)}); });
        case FarmStep::noRoom:
            return openBarn();
        default:
            return;
    }
}

// ---- Onto the belt

int FarmPdaFactoryTemplefairs::freePlace() const {
    for (int i = 0; i < FarmRowProgram::PastProductInteractsBuyIndex(factory); i++)
        if (FarmRowProgram::ChurchBuildingProduct(factory, i) == noProduct) return i;
    return -1;
}

/// In a bubble above a point of the stage.
void FarmPdaFactoryTemplefairs::say(Point at, const std::string& words) {
    setTextFloor(find<Text>(hint, "Text"), words);
    hint->stopActions();
    hint->setPosition(at);
    hint->setOpacity(255);
    hint->setVisible(true);
    hint->setScale(0.6f);
    hint->run(sequence({ease(Ease::backOut, scaleTo(0.2f, 1)), wait(1.6f), fadeOut(0.3f), hide()}));
}

bool FarmPdaFactoryTemplefairs::lift(const Touch& t) {
    if (carried) return false; // by the other thumb
    for (int i = 0; i < farm::productsEach; i++) {
        const auto& choice = choices[size_t(i)];
        if (!choice->covers(t.at)) continue;
        const FarmProductType product = farm::productsEach * factory + i;
        const bool known = FarmRowProgram::productDispid(product);
        const std::string more =
            getStringById(known ? Sentence{txt::minutes, farm::productTable[product].minutes}
                                : Sentence{txt::farm::from_farm_level, farm::levelThatBrings(product)});
        say(choice->position() + Point{0, 130}, getStringById(txt::farm::bread + product) + "\n" + more);
        if (!known) return true;
        carried = i;
        find<Sprite>(dragged, res::good)->setPicture(picture(product));
        return true;
    }
    return false;
}

void FarmPdaFactoryTemplefairs::carry(const Touch& t) {
    constexpr float slack = 100, above = 20; // so that the finger doesn't hide it
    if (!carried || (!dragged->visible() && (t.at - t.start).length() < slack)) return;
    dragged->setVisible(true);
    hint->setVisible(false); // it stands where the product shall go
    dragged->setPosition(dragged->positionFor(t.at) + Point{0, above});
    const bool overBelt = t.at.y > beltFrom && t.at.y < beltTo;
    const int below = overBelt ? freePlace() : -1;
    if (below == hovered) return;
    hang(below);
}

/// What is carried hangs over its place on the belt; -1 for none.
void FarmPdaFactoryTemplefairs::hang(int place) {
    constexpr float above = 46;
    constexpr int faint = 170;
    if (hovered >= 0) {
        queue[size_t(hovered)].good->setVisible(false);
        queue[size_t(hovered)].moves->hold(0);
    }
    hovered = place;
    if (place < 0) return;
    const auto& [node, tray, free, good, moves, home] = queue[size_t(place)];
    good->setPicture(picture(farm::productsEach * factory + *carried));
    good->setPosition(home + Point{0, above});
    good->setOpacity(faint);
    good->setVisible(true);
    moves->play("waits", true);
}

void FarmPdaFactoryTemplefairs::drop(bool here) {
    constexpr Seconds lands = 0.2f;
    if (!carried) return;
    const FarmProductType product = farm::productsEach * factory + *std::exchange(carried, {});
    const bool overBelt =
        dragged->visible() && dragged->worldPosition().y > beltFrom && dragged->worldPosition().y < beltTo;
    dragged->setVisible(false);
    hang(-1);
    if (!here || !overBelt) return;
    const FarmStep step = FarmRowProgram::produce(factory, product);
    if (step == FarmStep::noRoom) say(nextPlace->position() + Point{0, 140}, getStringById(txt::farm::full));
    if (!paid(step)) return;
    after(lands, [] { playSoundHelp("quillmoor_air_door"); });
    if (LayerGuide::instance)
        LayerGuide::instance->HometownSnowmanRiderWorkplaceGuide(); // who has done it needs no hand
}
