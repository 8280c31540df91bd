#include "Evening.h"

#include <algorithm>
#include <filesystem>

#include "Hands.h"
#include "Screen.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "shell/Bridge.h"
#include "shell/Popup.h"
#include "shell/Promise.h"
#include "shell/Purchases.h"

using engine::format;

namespace {

constexpr double frameLength = 1 / 60.0;
constexpr double halfAnHour = 1800;

struct Pause {}; // the time is up

/// Somebody looks on after every frame, for as long as this lives.
struct Watch {
    Watch(Hands& whose, std::function<void()> looks) : hands(whose) { hands.afterFrame = std::move(looks); }
    ~Watch() { hands.afterFrame = {}; }
    Watch(const Watch&) = delete;
    Watch& operator=(const Watch&) = delete;
    Hands& hands;
};

} // namespace

Evening::Habits& Evening::habits() {
    static Habits all;
    return all;
}

std::vector<void (*)(Evening&)>& Evening::lessons() {
    static std::vector<void (*)(Evening&)> all;
    return all;
}

std::vector<Telling>& Evening::tellings() {
    static std::vector<Telling> all;
    return all;
}

std::string Evening::inFront() const {
    return screen::inFront([](const engine::Node& node) -> std::string {
        for (const std::string* name : {&node.name(), &screen::type(node)})
            if (!name->empty() && habits().contains(*name)) return *name;
        return dynamic_cast<const Popup*>(&node) ? "any popup" : "";
    });
}

Evening::Evening(Hands& h, Device& d) : hands(h), device(d), books(d) {}

std::string Evening::play(int levels, double seconds) {
    chance.seed(device.chance);
    left = seconds;
    quiet = 0;
    mood = plays;
    books.open();
    const Watch watch(hands, [this] { afterFrame(); });
    try {
        std::string before;
        while (books.won() + books.lost() < levels) {
            const std::string here = inFront();
            // A card that was on its way may win the level under an open popup.
            const bool celebrates = screen::seen("LayerLevelRoot/show");
            if (engine::Stage::get().changing() || here.empty() || here != before || celebrates)
                hands.wait(look); // and see what there is
            else
                act(here);
            before = here;
            if (sometimes(1)) phoneRings();
        }
    } catch (const Pause&) {
        return {};
    }
    books.close();
    const auto& own = books.owned();
    return format("%d won, %d lost; %d coins, %d lives, level %d\n", books.won(), books.lost(), own[item::coins],
                  own[Books::lives], own[Books::level]);
}

void Evening::visit(const std::string& event, double seconds, Mood now) {
    chance.seed(device.chance);
    left = seconds;
    mood = now;
    const Watch watch(hands, [this] { pass(); });
    try {
        for (std::string before;;) {
            const std::string here = inFront();
            try {
                if (here == "SceneHome" && before == here) hands.run("screen " + event);
                if (here == "LayerPreLevel") hands.run("key back");
                if (here.empty() || here == "SceneHome" || here == "LayerPreLevel" || here != before ||
                    engine::Stage::get().changing())
                    hands.wait(look);
                else
                    act(here);
            } catch (const std::runtime_error&) { // that wasn't to be had
                hands.wait(look);
            }
            books.forget();
            before = here;
        }
    } catch (const Pause&) {
    }
}

void Evening::act(const std::string& here) {
    if (std::exchange(last, here) == "LayerGuide") books.forget(); // the lesson was about something else
    keepPicture(here);
    const bool tells = here != "LayerGuide" && screen::seen(screen::popup() + "/show");
    if (!tells) return habits().at(here)(*this);
    sometimes(50) ? hands.tap({640, 360}) : hands.wait(look); // can't wait
}

void Evening::keepPicture(const std::string& here) {
    if (diary.empty() || here == pictured) return;
    pictured = here;
    std::filesystem::create_directories(diary);
    const auto kept = std::distance(std::filesystem::directory_iterator(diary), {}); // also before the game was killed
    std::string name = format("%04d-level-%d-%s", int(kept) + 1, books.owned()[Books::level], here.c_str());
    std::ranges::replace(name, ' ', '-');
    hands.run(format("picture %s/%s.png", diary.c_str(), name.c_str()));
}

void Evening::afterFrame() {
    books.compare();
    if (const int now = books.won() + books.lost(); now != ended) {
        ended = now;
        quiet = 0;
    }
    if ((quiet += frameLength) > halfAnHour)
        throw Mistake("no level ends any more:\n" + screen::describe(screen::scene()));
    pass();
}

void Evening::pass() {
    if ((left -= frameLength) < 0) throw Pause();
}

// ---- Fingers

bool Evening::presses(const std::string& node) {
    const auto gone = [this] {
        books.forget();
        return false;
    };
    device.note("taps " + node);
    const std::string here = inFront(), popup = screen::popup();
    std::string said = hands.tapNode(node);
    if (said.starts_with("resting")) { // home has just come, or the cross of a screen stood there
        hands.wait(1.5);
        if (inFront() != here || screen::popup() != popup) return gone(); // something has opened meanwhile
        said = screen::seen(node) ? hands.tapNode(node) : "nobody";
        if (!said.empty() && !said.starts_with("resting")) return gone(); // meanwhile something else lies there
    }
    // An event that ends says so below the popups that it closes.
    const bool opened = inFront() != here || screen::popup() != popup || screen::seen("LayerEventOver");
    const bool underFinger = said.starts_with("nobody") && opened;
    const bool meanwhile = here != last;
    if (!said.empty() && (underFinger || meanwhile)) return gone(); // something else has opened
    if (!said.empty()) throw Mistake("a tap on " + node + ": " + said + screen::describe(screen::scene()));
    return true;
}

void Evening::hammer(const std::string& node) {
    const auto at = screen::middle(screen::find(node));
    tap(node);
    while (sometimes(30)) hands.tap(at);
    hands.wait(look);
}

bool Evening::considers(const std::string& button) {
    constexpr double enough = 1.5;
    const std::string here = inFront();
    hands.wait(enough);
    return inFront() == here && screen::enabled(button); // what was on sale may be over, or a lesson begin
}

void Evening::buy(const std::string& node, const std::vector<Item>& goods) {
    if (mood != plays) return hands.wait(look);
    if (!considers(node)) return;
    const std::string shown = screen::describe(screen::find(node));
    hands.forgetAsked();
    if (!presses(node)) return;
    const int product = hands.asked() - messages::purchase;
    if (product <= 0 || shown.find(priceOf(product)) == shown.npos)
        throw Mistake(format("%s orders product %d, and shows\n%s", node.c_str(), product, shown.c_str()));
    books.buy(goods);
    hands.serve();
    hands.wait(2);
}

/// Now and then the player doesn't come back before the next day: events end and begin whatever was open. Or they go on
/// a journey, and sometimes a long one.
void Evening::phoneRings() {
    constexpr int hour = 3600, longest = 40, month = 30 * 24 * hour;
    hands.run("background");
    // A booster that was free a moment ago may cost something by then, or the other way round.
    if (!books.waits() && !screen::seen("LayerPreLevel")) {
        if (sometimes(10)) device.clock() += hour * (1 + below(longest));
        if (sometimes(20)) travel();
        if (sometimes(2)) device.clock() += month;
    }
    device.clock() += 20; // nothing happens in them
    hands.run("foreground");
}

std::optional<Item> Evening::watchVideo() {
    if (mood != plays || hands.asked() != messages::video) return {};
    const auto goods = writtenDown("video_asked").value().goods;
    books.watch(goods);
    hands.serve();
    hands.wait(0.1);
    return goods.front();
}
