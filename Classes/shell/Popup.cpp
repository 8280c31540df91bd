#include "shell/Popup.h"

#include <algorithm>
#include <tuple>
#include <typeinfo>
#include <utility>

#include "engine/core/Events.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Painter.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Touch.h"
#include "engine/ui/Widgets.h"
#include "made/names/shell.h"
#include "shell/Language.h"
#include "shell/Leaves.h"
#include "shell/Panda.h"
#include "shell/Show.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {
// The second tap of a hurried thumb is meant for what was there before the popup, not for the button that it finds.
constexpr Seconds unseen = 0.3f;
constexpr Seconds closes = 1 / 3.f;

/// In the order in which they have opened.
std::vector<Popup*>& standing() {
    static std::vector<Popup*> popups;
    return popups;
}

const Node* sceneOf(const Node& node) {
    const Node* top = &node;
    while (top->parent()) top = top->parent();
    return top;
}

/// What comes by itself on a board: its parts, and those of its groups. Board and ribbon come as one.
void gather(const Node& board, std::vector<NodePtr>& parts) {
    for (const auto& part : board.children()) {
        const bool frame = part->z() < 0 || part->name() == "pattern" || part->name() == PartName(res::title_board) ||
                           part->name() == PartName(res::close_button);
        if (frame) continue;
        const Node& node = *part;
        if (typeid(node) == typeid(Node) && node.children().size() > 1)
            gather(node, parts);
        else
            parts.push_back(part);
    }
}

/// Amounts that the layout says itself have the English comma there.
void writeAmounts(const Node& on) {
    for (const auto& part : on.children()) {
        if (const auto text = std::dynamic_pointer_cast<Text>(part)) {
            std::string digits = text->string();
            if (std::erase(digits, ',') && digits.find_first_not_of("0123456789") == digits.npos)
                setTextFloor(text, TextTable::getWindowsString(std::move(digits)));
        }
        writeAmounts(*part);
    }
}

} // namespace

bool Popup::init(std::string_view layoutFile, const PopupStyle& own) {
    style = own;
    if (style.sound) playSoundHelp(style.sound);
    timeline = layout::timeline(layoutFile);
    const Seconds opens = timeline->lasts("opens");
    opened = Stage::get().time() + double(opens + Thumb::looks);
    makeModal(*this);
    TouchListener keys;
    keys.key = [this](Key key, bool down) {
        if (down && (key == Key::back || key == Key::escape)) goBack();
    };
    listen(std::move(keys));

    root = inTheMiddle(layoutFile);
    add(root);
    panel = panelOf(root);
    writeAmounts(*root);
    fitToScreen();
    dim(root, style.dim);
    if (panel->child(PartName(res::close_button))) onPress(res::close_button, [this] { close(); });

    root->run(timeline);
    open();
    after(unseen, [this] { seen = true; });
    every(Thumb::looks, [this](Seconds) {
        if (!behind && !closing) std::ranges::for_each(thumbs, &Thumb::look);
    });
    if (timeline->has("alive")) {
        after(opens, [this] {
            if (!closing) timeline->play("alive", true);
        });
    }
    panda::joins(*this);
    return true;
}

bool Popup::init(int layoutName, const PopupStyle& own) {
    return init(PartName(layoutName), own);
}

/// Begins the opening. What they change has an opening of its own.
void Popup::open() {
    const auto look = [](const NodePtr& n) { return std::tuple(n->visible(), n->opacity(), n->scale().x); };
    gather(*panel, steps);
    std::vector<decltype(look(root))> before;
    std::ranges::transform(steps, std::back_inserter(before), look);
    timeline->play("opens");
    size_t i = 0;
    std::erase_if(steps, [&](const NodePtr& part) { return look(part) != before[i++]; });
}

void Popup::onEnter() {
    // What another thumb holds down below it isn't meant any more: else a second popup would come over this one.
    Touches::get().cancelAll();
    comeInSteps();
    if (style.place) wave = Leaves::pass(*parent(), Leaves::Way::onwards);
    standing().push_back(this);
    showFront();
    comesUp();
    events::post(anotherOpens);
}

void Popup::onExit() {
    std::erase(standing(), this);
    showFront();
}

/// It comes as a whole: a moment late rather than with holes.
void Popup::paint(Painter& painter, const Transform& parent, const Tint& tint) const {
    complete = complete || seen || !painter.waits();
    if (!complete) return;
    if (closing) painter.readHidden(); // what it covers is seen next
    if (const auto leaves = wave.lock()) {
        if (!closing) leaves->letSee();
        if (leaves->hasClosed() == closing) return; // before it opens, and after it has closed
    }
    Node::paint(painter, parent, tint);
}

/// The last one is there when a quick finger can press it.
void Popup::comeInSteps() {
    constexpr Seconds first = 0.1f, last = 0.26f, apart = 0.06f, takes = 0.2f;
    constexpr float small = 0.7f;
    std::erase_if(steps, [](const NodePtr& part) { return !part->visible(); });
    const Seconds gap = std::min(apart, (last - first) / float(std::max<size_t>(steps.size(), 2) - 1));
    for (Seconds begins = first; const auto& part : std::exchange(steps, {})) {
        const int opacity = part->opacity();
        part->setOpacity(0);
        part->run(sequence({wait(begins), fadeTo(takes / 2, uint8_t(opacity))}));
        // The words' scale is how they fit into their room, and changes with them.
        if (!std::dynamic_pointer_cast<Text>(part)) {
            const Point full = part->scale();
            part->setScale(full.x * small, full.y * small);
            part->run(sequence({wait(begins), ease(Ease::backOut, scaleTo(takes, full.x, full.y))}));
        }
        begins += gap;
    }
}

/// Two that dim would leave the screen black, and the lower one's edges would look out. Only an event's full screen
/// stays.
void Popup::showFront() {
    const auto popups = standing();
    for (auto one = popups.begin(); one != popups.end(); ++one) {
        const auto covers = [&](Popup* const& other) {
            const bool inFront = other->z() == (*one)->z() ? &other > &*one : other->z() > (*one)->z();
            return inFront && !other->closing && sceneOf(*other) == sceneOf(**one);
        };
        (*one)->stepBack(std::ranges::any_of(popups, covers));
    }
}

void Popup::stepBack(bool back) {
    constexpr int fading = 1;
    if (behind == back) return;
    behind = back;
    if (behind)
        std::ranges::for_each(thumbs, &Thumb::forget);
    else
        comesUp();
    if (fullScreen) return;
    stopAction(fading);
    setVisible(true);
    run(sequence({fadeTo(0.2f, back ? 0 : 255), call([this] { setVisible(!behind); })}), fading);
}

/// What a tap has brought up is no surprise.
void Popup::comesUp() {
    lastChange = Touches::get().lastTap();
    if (lastChange.when < Stage::get().time()) return;
    after(Thumb::expects, [this, tap = lastChange.at] {
        if (behind) return;
        for (const auto& thumb : thumbs) thumb->expected(tap);
    });
}

/// A second tap on a screen's cross isn't meant for what home has there.
void Popup::restBelow() {
    constexpr Seconds rests = 1;
    constexpr float finger = 60; // points around it
    const auto tap = Touches::get().lastTap();
    const auto cross = panel->child(PartName(res::close_button));
    if (!fullScreen || !cross || !cross->covers(tap.at)) return;
    const auto liesBelow = [this](const Popup* other) { return other != this && sceneOf(*other) == sceneOf(*this); };
    if (tap.when < Stage::get().time() - rests || std::ranges::any_of(standing(), liesBelow)) return;
    const auto cover = create<Node>();
    cover->setName("resting");
    TouchListener ear;
    ear.began = [at = tap.at](const Touch& t) { return (t.at - at).length() < finger; };
    cover->listen(std::move(ear));
    parent()->add(cover, z());
    cover->after(closes + rests, [own = cover.get()] { own->remove(); });
}

NodePtr Popup::inTheMiddle(std::string_view layoutFile) {
    const auto loaded = layout::load(layoutFile);
    loaded->setName(std::string(layoutFile));
    loaded->setPosition(loaded->position() + Point{float(layoutShift()), 0});
    return loaded;
}

// On a tablet the widest ones would lose their close button. A full-screen layer has parts that keep to the sides.
void Popup::fitToScreen() {
    constexpr float buttons = 60; // beyond the board's edge
    fullScreen = toTheSides(*panel);
    if (fullScreen) return;
    const float fits = float(designWidth) / (panel->size().width + buttons);
    if (fits >= 1) return;
    const Point middle{root->size().width / 2, root->size().height / 2};
    const Point before = root->toParent()(middle);
    root->setScale(fits);
    root->setPosition(root->position() + before - root->toParent()(middle));
}

NodePtr Popup::panelOf(NodePtr layout) {
    for (const int inner : {res::content, res::board}) {
        if (const auto part = layout->child(PartName(inner))) layout = part;
    }
    return layout;
}

void Popup::dim(const NodePtr& layout, int opacity) {
    const auto below = find(layout, res::dimmer);
    const auto dark = create<ColourBox>(below->size() * 2, black, opacity);
    dark->setAnchor({0.5f, 0.5f});
    dark->setPosition(below->size().width / 2, below->size().height / 2);
    below->add(dark, -1); // behind the light of a mood
}

void Popup::close(std::function<void()> then) {
    if (closing) return;
    closing = decided = true;
    restBelow();
    showFront();
    if (style.place)
        wave = Leaves::pass(*parent(), Leaves::Way::home);
    else
        timeline->goOn("closes");
    after(closes, [this, then = std::move(then)] {
        setName({}); // so that another one may open in its place
        if (then) then();
        remove();
        if (style.endsVisit) events::post("visit_ends");
        events::post("check_show_layer");
    });
}

/// As a tap: it hurries what plays, or meets the close button. A popup that has none wants an answer. In the next
/// frame, when the popup below has heard the key, too, while it was still below.
void Popup::goBack() {
    if (behind || closing) return;
    after(0, [this] {
        if (isTelling()) return Touches::get().tap(worldPosition());
        const auto cross = panel->child(PartName(style.back ? style.back : res::close_button));
        if (cross && cross->shown()) Touches::get().tap(cross->worldPosition());
    });
}

void Popup::onPress(const ButtonPtr& pressed, const char* sound, std::function<void()> what) {
    const auto thumb = std::make_shared<Thumb>(pressed);
    thumb->arrives(opened);
    std::erase_if(thumbs, [&](const auto& other) { return other->isFor(pressed) || other->isFor(nullptr); });
    thumbs.push_back(thumb);
    pressed->onPress([this, what = std::move(what), sound, thumb] {
        if (decided || !seen || isTelling()) return; // the other thumb held it down
        // Nobody has seen yet what the last tap there has brought.
        const bool justChanged = Stage::get().time() < lastChange.when + double(Thumb::expects);
        if (thumb->takesGoods() && justChanged && thumb->isUnder(lastChange.at)) return;
        const auto self = weak_from_this();
        thumb->press(what, sound);
        if (!self.expired()) comesUp(); // another tab
    });
}

void Popup::onPressClose(std::initializer_list<int> names) {
    for (const int name : names)
        onPress(name, sounds::confirm, [this] {
            playSoundHelp(sounds::click);
            close();
        });
}

void Popup::tell(Seconds wait, std::function<void()> what) {
    after(wait, [this, step = std::weak_ptr(Show::begin(*this)), what = std::move(what)] {
        const auto last = step.lock(); // unless the next one plays already
        if (!story && last && last->parent()) stopTelling();
        if (what) what();
    });
}

void Popup::beginStory() {
    story = true;
    Show::begin(*this);
}

void Popup::endStory() {
    story = false;
    stopTelling();
}

void Popup::stopTelling() {
    if (Show::end(*this)) lastChange = Touches::get().lastTap();
}

bool Popup::isTelling() const {
    return Show::plays(*this);
}

void Popup::everySecond(std::function<void()> what) {
    what();
    on("game_back", what);
    every(1, [what = std::move(what)](Seconds) { what(); });
}

void Popup::title(Words its) {
    const auto board = find(panel, res::title_board);
    const auto words = find<Text>(board, "Text");
    setTextFloor(words, its);
    if (const auto picture = board->child(PartName(res::title_board))) pictureInEnglish(picture, words);
}

void Popup::pictureInEnglish(const NodePtr& picture, const NodePtr& words) {
    const bool english = getSelectPalace() == 0;
    picture->setVisible(english);
    words->setVisible(!english);
}

void Popup::label(int part, Words its) const {
    setTextFloor(text(part, "Text"), its);
}

bool Popup::hides(const Node& node) {
    for (const Node* part = &node; part; part = part->parent())
        if (const auto* own = dynamic_cast<const Popup*>(part)) return own->behind || own->closing;
    return std::ranges::any_of(standing(),
                               [&](const Popup* other) { return !other->closing && sceneOf(*other) == sceneOf(node); });
}

bool hasPopup(const Node& over) {
    const auto isPopup = [](const NodePtr& part) { return dynamic_cast<Popup*>(part.get()) != nullptr; };
    return std::ranges::any_of(over.children(), isPopup);
}
