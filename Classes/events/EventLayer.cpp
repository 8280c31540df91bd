#include "events/EventLayer.h"

#include <algorithm>
#include <string>
#include <utility>

#include "events/EventCountdown.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/home.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

/// Dice and hammers are called something else.
bool areTickets(const std::vector<Item>& goods) {
    constexpr GameItem tickets[] = {item::runnerTicket, item::pairTicket,   item::pandaHome, item::pandaMaze,
                                    item::santa,        item::decorateHome, item::bingo,     item::openBox};
    return goods.size() == 1 && goods[0].count > 1 && std::ranges::count(tickets, goods[0].item);
}

/// "The event is over. See you next time!" It goes by itself.
class EventOver : public Popup {
public:
    using Popup::init;
    bool init(const Feature& event, const std::string& called, std::function<void()> leaves) {
        const auto waits = features::forNextRun(event);
        const Seconds read = waits.empty() ? 2.6f : 4;
        if (!Popup::init(res::event_over)) return false;
        setTextFloor(find<Text>(panel, res::title_board, "Text"), called);
        const auto message = text(res::message), note = text(res::note);
        setTextFloor(message, txt::event_over, 2);
        note->setVisible(!waits.empty());
        if (!waits.empty()) {
            message->setPosition(message->position() + Point{0, 40});
            setTextFloor(note, areTickets(waits) ? Sentence{txt::tickets_wait, waits[0].count} : txt::bought_waits);
        }
        const auto ends = [this, leaves = std::move(leaves)] {
            if (isClosing()) return;
            close();
            leaves();
        };
        onPress(res::close_button, nullptr, ends);
        after(read, ends);
        return true;
    }
};

/// A screen, and what stands over it.
std::vector<std::shared_ptr<Popup>> popupsFrom(const Popup& screen) {
    const auto& all = screen.parent()->children();
    std::vector<std::shared_ptr<Popup>> found;
    for (auto one = std::ranges::find(all, &screen, &NodePtr::get); one != all.end(); ++one)
        if (auto popup = std::dynamic_pointer_cast<Popup>(*one)) found.push_back(std::move(popup));
    return found;
}

} // namespace

bool EventLayer::init(const Feature& itsEvent, int layout, const PopupStyle& style) {
    event = &itsEvent;
    if (!Popup::init(layout, style)) return false;
    if (event->name) title(event->name);
    onPress(res::close_button, [this] { leave(); });
    if (const auto time = panel->child(PartName(res::countdown)))
        countDown(time, [&itsEvent] { return itsEvent.left(); });
    if (const auto held = panel->child(PartName(res::held)); held && event->tickets.count) {
        showTickets();
        if (event->tickets.item.add) showsWhere(held, event->tickets.item.item);
    }
    if (event->isTimed()) {
        runs = features::play(itsEvent);
        every(0.1f, [this](Seconds) { endWithEvent(); });
    }
    after(0, [this] { fitTitle(); });
    // On a tablet the player's company would stand in front of the game.
    const auto company = panel->child(PartName(res::art));
    if (company && isNarrow()) company->setVisible(false);
    return true;
}

void EventLayer::fitTitle() {
    constexpr float apart = 16, sameHeight = 60, purse = 240; // the purse has no size of its own
    const auto board = panel->child(PartName(res::title_board));
    const auto words = board ? board->child<Text>("Text") : nullptr;
    if (!words) return;
    words->setPosition(board->size().width / 2, board->size().height / 2);
    const Point middle = words->worldPosition();
    float left = 0, right = float(designWidth);
    for (const int name : {res::coins, res::held, res::more_button, res::countdown, res::help_button, res::shop_button,
                           res::close_button}) {
        const auto beside = panel->child(PartName(name));
        if (!beside || !beside->visible()) continue;
        const Point at = beside->worldPosition();
        const float across = name == res::coins ? purse : beside->size().width * beside->scale().x;
        const float half = across / 2 + apart;
        const bool below = std::abs(at.x - middle.x) < across / 2;
        if (below || std::abs(at.y - middle.y) > sameHeight) continue;
        at.x < middle.x ? left = std::max(left, at.x + half) : right = std::min(right, at.x - half);
    }
    const float width = words->size().width * words->scale().x, fits = std::min(1.f, (right - left) / width);
    words->setScale(words->scale().x * fits);
    const float half = width * fits / 2, to = std::max(left + half, std::min(middle.x, right - half));
    words->setPosition(words->position() + Point{to - middle.x, 0});
}

/// The lowest of the event's screens speaks for all.
void EventLayer::endWithEvent() {
    if (!runs || event->left() > 0) return;
    const auto above = popupsFrom(*this);
    const auto isOfIt = [this](const NodePtr& other) {
        const auto* layer = dynamic_cast<EventLayer*>(other.get());
        return layer && layer->event == event;
    };
    if (*std::ranges::find_if(parent()->children(), isOfIt) != above.front()) return;
    const auto goesOn = [](const std::shared_ptr<Popup>& popup) {
        return popup->isClosing() || popup->isTelling() || popup->isUnderWay();
    };
    if (std::ranges::any_of(above, goesOn)) return;
    if (const auto guide = LayerGuide::instance) guide->HometownSnowmanRiderWorkplaceGuide();
    for (const auto& popup : above) {
        if (const auto layer = std::dynamic_pointer_cast<EventLayer>(popup)) layer->runs = nullptr;
        if (popup != above.front()) popup->close();
    }
    const std::string called = event->name ? getStringById(event->name) : text(res::title_board, "Text")->string();
    openPopup<EventOver>(*parent(), 0, "LayerEventOver", *event, called, whileHere([this] { leave(); }));
}

void EventLayer::offer(Seconds wait, std::function<void()> opens) {
    after(wait, [this, opens = std::move(opens)] {
        const auto guide = LayerGuide::instance;
        const bool busy = isClosing() || isTelling() || (guide && guide->visible());
        if (!busy && isInFront()) opens();
    });
}

bool EventLayer::isInFront() const {
    return popupsFrom(*this).size() == 1;
}

void EventLayer::showTickets() {
    const char* changed = event->tickets.item.changed();
    const int all = event->tickets.count();
    setAmount(find(panel, res::held), changed ? ShownLater::landed(all, changed) : all);
}

void EventLayer::hint(std::string_view words) {
    const auto bubble = find(panel, res::hint_bubble);
    setTextFloor(find<Text>(bubble, "Text"), words, 2);
    popBubble(bubble);
}

void EventLayer::hintWhen(bool now, Words words) {
    if (std::exchange(hinted, now) == now) return;
    now ? hintInFront(words) : hush();
}

void EventLayer::hush() {
    const auto bubble = find(panel, res::hint_bubble);
    bubble->stopActions();
    bubble->setVisible(false);
}

void EventLayer::hintInFront(Words words) {
    after(0.5f, [this, words] {
        if (!hinted || isClosing()) return;
        isInFront() ? hint(getStringById(words)) : hintInFront(words);
    });
}

void popBubble(const NodePtr& bubble) {
    constexpr Seconds pops = 0.33f, aSign = 1 / 12.f, least = 2, most = 7;
    const auto words = bubble->child<Text>("Text");
    const Seconds stays = std::clamp(1 + aSign * float(words ? words->string().size() : 0), least, most);
    bubble->stopActions(); // which may have been letting it appear with the screen
    bubble->setOpacity(255);
    bubble->setScale(0);
    bubble->run(sequence(
        {show(), ease(Ease::backOut, scaleTo(pops, 1)), wait(stays), ease(Ease::backIn, scaleTo(pops, 0)), hide()}));
}
