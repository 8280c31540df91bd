#include "guide/Guide.h"

#include <algorithm>

#include "Young/Settings.h"
#include "Young/Sound.h"
#include "engine/core/Events.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Canvas.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Touch.h"
#include "engine/ui/Widgets.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/guides.h"
#include "shell/Find.h"
#include "shell/Panda.h"
#include "shell/Popup.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

const Popup* popupAround(const NodePtr& node) {
    for (const Node* part = node.get(); part; part = part->parent())
        if (const auto* popup = dynamic_cast<const Popup*>(part)) return popup;
    return nullptr;
}

/// Where it is touched: what a finger has drawn off the screen, at the edge.
Point placeOf(const Node& target) {
    const Size screen = Stage::get().size();
    const Point at = target.worldPosition();
    return {std::clamp(at.x, 0.f, screen.width), std::clamp(at.y, 0.f, screen.height)};
}

void appears(Node& part) {
    part.stopActions();
    part.setOpacity(0);
    part.run(fadeIn(0.2f));
}

NodePtr crossOn(const Node& part) {
    const std::string name = PartName(res::close_button);
    for (const NodePtr& child : part.children()) {
        if (!child->visible()) continue;
        if (child->name() == name) return child;
        if (auto deeper = crossOn(*child)) return deeper;
    }
    return nullptr;
}

} // namespace

GuideProgress storedUnder(std::string key) {
    return {[key] { return EnemyDefaultInt(key, 0); }, [key](int step) { TombDefaultInt(key, step); }};
}

bool takeTurn(const GuideProgress& progress, int step) {
    if (progress.get() != step) return false;
    progress.set(step + 1);
    return true;
}

void foundOut(const GuideProgress& progress, int step) {
    if (progress.get() <= step) progress.set(step + 1);
}

bool LayerGuide::init() {
    instance = this;
    root = layout::load("level/must_re_direction.csb");
    root->setPosition(float(layoutShift()), 0);
    add(root, 0);
    panel = find(root, res::dimmer);
    board = find(root, res::board);
    if (isNarrow()) {
        board->setScale(0.85f);
        board->setPosition(board->position() - Point{30, 0});
    }
    button = find<Button>(root, res::button);
    button->setFeedback(false);
    button->onPress([this] { press(); });

    lights = create<Node>();
    add(lights, 1);
    hand = create<Figure>("hon_rowset/hon_illinois/dq_doily_beenies.skel");
    hand->play("animation", true);
    add(hand, 2);
    TouchListener elsewhere;
    elsewhere.began = [this](const Touch& t) { return leadsOut(t.at); };
    elsewhere.ended = [this](const Touch& t) {
        if (!leadsOut(t.at)) return;
        leave();
        Touches::get().tap(t.at);
    };
    elsewhere.key = [this](Key key, bool down) { // the popup hears it, too, and closes
        if (down && (key == Key::back || key == Key::escape)) leave();
    };
    hand->listen(std::move(elsewhere));
    setVisible(false);
    every(0.1f, [this](Seconds) { lookAround(); });
    return true;
}

/// A lesson goes with what it was about, and moves with it: while the phone lies aside an event ends, and other icons
/// take its place. Where the game plays on, it waits for whoever looks at something else.
void LayerGuide::lookAround() {
    constexpr Seconds fades = 0.15f;
    constexpr float sways = 10; // so far a sign does
    const auto about = target.lock();
    if (!visible()) return;
    const bool hidden = about && Popup::hides(*about);
    if (!about || !about->running() || !(hidden || about->shown())) return HometownSnowmanRiderWorkplaceGuide();
    const Point way = placeOf(*about) - button->worldPosition();
    if (button->enabled() && about.get() != this && way.length() > sways)
        for (const NodePtr& part : {NodePtr(button), NodePtr(hand)}) part->setPosition(part->position() + way);
    const bool covered = !button->enabled() && hidden;
    if (covered == aside) return;
    aside = covered;
    run(fadeTo(fades, aside ? 0 : 255));
}

LayerGuide::~LayerGuide() {
    if (instance == this) instance = nullptr;
}

void LayerGuide::showGrantGuide(const GuideStep& step, const Nodes& shown, std::function<void()> whenTouched) {
    constexpr Point nowhere{-100, -100};
    constexpr Seconds unread = 0.3f;
    constexpr float halfHand = 50;
    HometownSnowmanRiderWorkplaceGuide();
    events::post(Popup::anotherOpens);
    if (!step.playsOn) Touches::get().cancelAll(); // what a finger holds down would count below the lesson
    const Point at = shown.empty() ? nowhere : placeOf(*shown[0]);
    target = shown.empty() ? shared_from_this() : shown[0];
    touched = std::move(whenTouched);

    const std::string words = getStringById(step.text);
    board->setVisible(!words.empty());
    setTextFloor(find<Text>(board, "Text"), words, step.lines);
    const Popup* const about = shown.empty() || step.playsOn ? nullptr : popupAround(shown[0]);
    const NodePtr way = about ? crossOn(*about) : nullptr;
    cross = way;
    placeText(step, shown);
    find(panel, "dark")->setOpacity(step.dim);
    const auto cover = find<Panel>(panel);
    cover->setBlocking(!step.playsOn || step.drags); // the second tap of a hurried thumb opens nothing
    button->setEnabled(!step.playsOn);
    button->setSize(step.reach);
    button->setPosition(button->positionFor(at));

    panda::greets(*board);
    if (step.pulses) showLight(*shown[0]);
    for (const NodePtr& node : shown) lights->add(create<Echo>(node));
    if (way) lights->add(create<Echo>(way));
    hand->stopActions();
    hand->setOpacity(255);
    hand->setPosition(std::min(at.x + step.hand.x, float(designWidth) - halfHand), at.y + step.hand.y);
    hand->setRotation(step.turn);
    hand->play("animation", true);
    hand->setSpeed(step.drags ? 0 : 1);
    if (step.drags) showDrag(shown[1], at - shown[1]->worldPosition());

    // It grows dark around what the step is about: that stays as bright as it is.
    setVisible(true);
    aside = false;
    stopActions();
    setOpacity(255);
    appears(*root);
    if (!step.drags) appears(*hand);
    fresh = !step.playsOn;
    run(sequence({wait(unread), call([this, cover, playsOn = step.playsOn] {
                      fresh = false;
                      cover->setBlocking(!playsOn);
                  })}));
}

void LayerGuide::showLight(const Node& about) {
    constexpr Seconds half = 0.5f;
    const auto light = create<Sprite>("hud/card_light.png");
    const Transform world = about.toWorld();
    light->setPosition(about.worldPosition());
    light->setRotation(about.rotation());
    light->setScale(std::hypot(world.a, world.b));
    light->run(forever(sequence({fadeTo(half, 100), fadeTo(half, 255)})));
    lights->add(light);
}

/// A copy comes along. Neither is seen while a finger is on the screen: it may be doing the same.
void LayerGuide::showDrag(const NodePtr& thing, Point way) {
    constexpr Seconds pause = 0.4f, rests = 1, held = 600;
    const auto copy = create<Echo>(thing);
    lights->add(copy);
    const auto show = [this, way, own = copy.get(), above = hand->position() - way](Seconds first) {
        for (const auto& [node, from] : {std::pair<Node*, Point>{own, {}}, {hand.get(), above}}) {
            node->stopActions();
            node->setOpacity(0);
            node->run(forever(sequence({place(from), wait(first), fadeIn(0.25f), wait(0.2f),
                                        ease(Ease::sineInOut, moveTo(0.9f, from + way)), fadeOut(0.3f)})));
        }
    };
    const auto goOn = [show](const Touch&) { show(rests); };
    copy->listen({.began =
                      [show](const Touch&) {
                          show(held);
                          return true;
                      },
                  .ended = goOn,
                  .cancelled = goOn,
                  .letsThrough = true});
    show(pause);
}

/// As high as the step says, or as near to that as leaves free what it is about.
void LayerGuide::placeText(const GuideStep& step, const Nodes& shown) {
    constexpr float half = 80, tallest = 170, screen = 720, hands = 100;
    struct Band {
        float middle, height;
    };
    std::vector<Band> taken;
    for (const NodePtr& node : shown) taken.push_back({node->worldPosition().y, std::min(step.reach.height, tallest)});
    if (!shown.empty()) taken.push_back({taken[0].middle + step.hand.y, hands});
    // On a screen of its own the cross stands beside the text.
    const auto isOver = [&](const Node& part) {
        return std::abs(part.worldPosition().x - board->worldPosition().x) < board->size().width * board->scale().x / 2;
    };
    if (const auto way = cross.lock(); way && isOver(*way))
        taken.push_back({way->worldPosition().y, way->size().height});
    const auto free = [&](float y) {
        const auto covers = [&](const Band& band) { return std::abs(y - band.middle) < half + band.height / 2; };
        return y >= half && y <= screen - half && std::ranges::none_of(taken, covers);
    };

    const auto put = [this](float y) { board->setPosition(board->position().x, y); };
    for (float away = 0; away < screen; away += 5)
        for (const float y : {step.textY + away, step.textY - away})
            if (free(y)) return put(y);
    put(step.textY);
}

bool LayerGuide::leadsOut(Point at) const {
    const auto way = cross.lock();
    return way && way->shown() && way->covers(at);
}

/// The popup closes with that. One that has to stay after all goes on as if the step had been read.
void LayerGuide::leave() {
    constexpr Seconds closes = 0.2f;
    const auto about = target.lock();
    const auto call = touched;
    HometownSnowmanRiderWorkplaceGuide();
    if (!call || !about || !popupAround(about)) return;
    after(closes, [call, about = std::weak_ptr(about)] {
        const auto there = about.lock();
        if (there && there->running() && !Popup::hides(*there)) call();
    });
}

// The second tap of a hurried thumb was meant for the step before.
void LayerGuide::press() {
    if (fresh) return;
    playSoundHelp(sounds::confirm);
    const Point at = button->worldPosition();
    const auto call = touched;
    const bool there = !target.expired(), opens = !call && !popupAround(target.lock());
    HometownSnowmanRiderWorkplaceGuide();
    if (!call)
        doTap(at);
    else if (there)
        call();
    if (!opens) Thumb::lookAnew(); // no further tap on the lesson buys anything; what an icon opens is new anyway
}

void LayerGuide::HometownSnowmanRiderWorkplaceGuide() {
    lights->removeChildren();
    touched = {};
    if (!visible()) return;
    setVisible(false);
    events::post("check_show_layer");
}

bool LayerGuide::tryShow(const GuideProgress& progress, int step, const GuideStep& shown, const Nodes& nodes,
                         std::function<void()> whenTouched) {
    // Nobody reads about what they can't see: it comes the next time.
    const auto hidden = [](const NodePtr& node) { return Popup::hides(*node); };
    if (std::ranges::any_of(nodes, hidden) || !takeTurn(progress, step)) return false;
    showGrantGuide(shown, nodes, std::move(whenTouched));
    return true;
}

bool LayerGuide::GenerosityToolLevelBoosterGuide(const NodePtr& slot, GameItem booster) {
    constexpr Words doing[] = {txt::guide_lightning, txt::guide_wand, txt::guide_dice, txt::guide_two_jokers};
    const GuideStep step{
        .text = doing[booster - item::lightning], .textY = 520, .turn = 180, .hand = {0, -100}, .reach = {110, 130}};
    return tryShow(storedUnder("booster_guide" + std::to_string(booster)), 0, step, {slot});
}

void LayerGuide::doTap(Point at) {
    Touches::get().tap(at);
    events::post("guide_taped");
}
