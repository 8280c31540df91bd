#include "Hands.h"

#include <SDL.h>

#include <cmath>
#include <filesystem>
#include <sstream>
#include <thread>
#include <utility>

#include "AimlessPlayers.h"
#include "CardPlay.h"
#include "Monkey.h"
#include "Recorder.h"
#include "Screen.h"
#include "Stored.h"
#include "Young/DriverHooks.h"
#include "Young/Random.h"
#include "cards/LevelData.h"
#include "engine/audio/Audio.h"
#include "engine/core/Events.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/core/WallClock.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/ui/Touch.h"
#include "games/journey/Journey.h"
#include "habits/Unpack.h"
#include "home/inbox/Mails.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "shell/Bridge.h"
#include "shell/Feature.h"
#include "shell/Game.h"
#include "shell/Language.h"
#include "shell/Leaves.h"
#include "shell/Parts.h"

using namespace engine;

namespace {

constexpr Seconds frameLength = 1 / 60.f;
constexpr int dragFrames = 12; // a finger needs a fifth of a second for its way

const std::pair<const char*, Key> keys[] = {
    {"back", Key::back}, {"enter", Key::enter}, {"escape", Key::escape}, {"left", Key::left}, {"right", Key::right},
    {"up", Key::up},     {"down", Key::down},   {"space", Key::space},   {"f1", Key::f1},     {"f12", Key::f12}};

Point pointIn(const Line& line) {
    const Point at{float(numberIn(line.words[0])), float(numberIn(line.words[1]))};
    const Size size = Stage::get().size();
    if (Rect{0, 0, size.width, size.height}.contains(at)) return at;
    throw Mistake(format("%g,%g lies outside the screen of %gx%g", at.x, at.y, size.width, size.height));
}

double secondsIn(const Line& line) {
    constexpr double longest = 100'000;
    const double seconds = numberIn(line.rest);
    if (seconds >= 0 && seconds <= longest) return seconds;
    throw Mistake(format("write 0 to %g seconds", longest));
}

int fingerIn(const Line& line) {
    return line.words.size() > 2 ? int(numberIn(line.words[2])) : 0;
}

/// For each timed event. Without any, only what has been found there stays.
void hold(int each) {
    constexpr GameItem found[] = {item::pumpkin, item::candy, item::crown};
    for (const Feature* event : features::all()) {
        if (!event->isTimed()) continue;
        if (event->tickets.add) event->tickets.add(each - event->tickets.count());
        for (const CountedItem* one : event->counts())
            if (one->get && (each || !std::ranges::count(found, one->item))) one->add(one->item, each - one->get());
    }
    if (each) return;
    CoinsService::CompileCount(-CoinsService::count());
    for (int id = item::joker; id <= item::twoJokers; id++)
        ItemService::CompileCount(GameItem(id), -ItemService::AlgorithmCount(GameItem(id)));
}

} // namespace

Hands::Hands(Device& on) : device(on), host(on), evening(*this, on) {
    list = {
        {"wait", "SECONDS", "lets the game run", quietly([this](auto& line) { wait(secondsIn(line)); })},
        {"tap", "NODE | X Y", "presses and releases the middle of a node, or a point",
         [this](auto& line) {
             if (line.words.size() == 1) return tapNode(line.rest);
             tap(pointIn(line));
             return std::string();
         }},
        {"press", "X Y [FINGER]", "puts a finger down",
         quietly([this](auto& line) { press(pointIn(line), fingerIn(line)); })},
        {"drag", "X Y [FINGER]", "moves it there in a fifth of a second",
         quietly([this](auto& line) { drag(pointIn(line), fingerIn(line)); })},
        {"release", "X Y [FINGER]", "lifts it",
         quietly([this](auto& line) { release(pointIn(line), fingerIn(line)); })},
        {"key", "NAME", "presses and releases a key", quietly([this](auto& line) { key(line.rest); })},
        {"shell", "bought N | restores N | video ready | video watched | own-ad",
         "the shell reports, on a thread of its own: a product that the game has ordered last, also before it was "
         "killed, or one that was paid for in an earlier life",
         quietly([this](auto& line) { shell(line); })},
        {"quit", "", "ends the game in order", quietly([](auto&) { game::quit(); })},
        {"background", "", "the player looks elsewhere: the game stands still, time doesn't",
         quietly([this](auto&) { background(); })},
        {"foreground", "", "the player is back", quietly([this](auto&) { foreground(); })},
        {"language", "N", "the player picks another language: 0 is English", quietly([this](auto& line) {
             CandleSelectLang(int(numberIn(line.rest)));
             frame();
         })},
        {"nodes", "[NODE]", "the visible tree: name, type, middle, size, text",
         [](auto& line) { return screen::describe(line.rest.empty() ? screen::scene() : screen::find(line.rest)); }},
        {"picture", "FILE.png", "keeps what the screen shows", quietly([this](auto& line) { picture(line.rest); })},
        {"play", "[TAPS]", "plays the card level by good moves: to its end, or so many",
         [this](auto& line) { return playCards(*this, line.words.empty() ? 1000 : int(numberIn(line.rest))); }},
        {"unpack", "PIECES", "on a board of the panda's homes: opens boxes until so many more pieces are found",
         quietly([this](auto& line) { unpack(*this, int(numberIn(line.words[0]))); })},
        {"levels", "COUNT [SECONDS]",
         "plays from level to level, by way of every screen between them, and keeps the books",
         [this](auto& line) {
             return evening.play(int(numberIn(line.words[0])), line.words.size() > 1 ? numberIn(line.words[1]) : 1e9);
         }},
        {"stay", "EVENT SECONDS [MOOD]",
         "plays one timed event, and keeps no books; who 'looks' pays for nothing there, who 'takes' only takes what "
         "waits",
         quietly([this](auto& line) {
             const std::string mood = line.words.size() > 2 ? line.words[2] : "";
             evening.visit(line.words[0], numberIn(line.words[1]),
                           mood == "looks"   ? Evening::looksOn
                           : mood == "takes" ? Evening::takes
                                             : Evening::plays);
         })},
        {"hold", "COUNT",
         "the player has so many tickets, dice and the like of each timed event; without any, no coin and no booster",
         quietly([](auto& line) { hold(int(numberIn(line.rest))); })},
        {"newcomer", "LEVEL", "plays up to this level, opens nothing at home, and tells what did so by itself",
         [this](auto& line) { return visitHome(*this, int(numberIn(line.rest))); }},
        {"hurry", "LEVELS | LEVELS X Y",
         "wins so many, without a booster and with all events, and taps that point steadily in between, or another one "
         "each time: which must cost nothing",
         quietly([this](auto& line) {
             std::optional<Point> spot;
             if (line.words.size() > 1) spot = {float(numberIn(line.words[1])), float(numberIn(line.words[2]))};
             tapInAHurry(*this, int(numberIn(line.words[0])), spot);
         })},
        {"insist", "SECONDS",
         "in a level, and on each screen that a feature has at home: presses a button, and goes on tapping that place, "
         "whatever comes there: only the first tap may cost something",
         quietly([this](auto& line) {
             tapOnAndOn(*this, device.chance, secondsIn(line), true);
             openAll(*this, device, [&](auto&) { tapOnAndOn(*this, device.chance, secondsIn(line)); });
         })},
        {"interrupt", "EVENT SECONDS [BUTTON...]",
         "the last BUTTON wins coins, with what is stored now; at every tenth of the seconds that follow, something "
         "else is pressed: the player has to see all that they have won. A number before a "
         "BUTTON says how long after the last one",
         quietly([this](auto& line) {
             interrupt(*this, line.words[0], numberIn(line.words[1]), {line.words.begin() + 2, line.words.end()});
         })},
        {"diary", "FOLDER", "'levels' keeps a picture there of each screen, as the player finds it; before the start",
         quietly([this](auto& line) { evening.diary = line.rest; }), Command::always},
        {"measure", "[slowly]",
         "draws every frame from now on, to see what the game takes of a phone, or of one that reads slowly; "
         "before the start",
         quietly([this](auto& line) { measures = line.rest == "slowly" ? slowPhone : phone; }), Command::always},
        {"measured", "",
         "tells what it took, with each slow frame and each hole where a picture was still being read, and fails when "
         "a phone has less memory",
         [this](auto&) {
             if (!meter) throw Mistake("measure comes first");
             return meter->report();
         }},
        {"record", "FILE", "writes down all that sounds from now on, for tools/loudest; before the start",
         quietly([this](auto& line) { recordsTo = line.rest; }), Command::always},
        {"damage", "ENDING", "files whose names end like this hold nothing from now on, and screens may lack parts",
         quietly([this](auto& line) { damage(line.rest); }), Command::always},
        {"post", "EVENT", "posts an event of the game, such as show_lose", quietly([this](auto& line) {
             events::post(line.rest);
             frame();
         })},
        {"monkey", "SECONDS", "plays on with random taps, drags and waits",
         quietly([this](auto& line) { playLikeAMonkey(*this, device, secondsIn(line)); })},
        {"monkeys", "SECONDS", "one after the other, on each screen that a feature has at home; its event runs then",
         quietly([this](auto& line) {
             openAll(*this, device, [&](auto&) { playLikeAMonkey(*this, device, secondsIn(line)); });
         })},
        {"goodbyes", "SECONDS", "the same, and each event ends then: its screen has to say so and close",
         quietly([this](auto& line) { endAllUnderAMonkey(*this, device, secondsIn(line)); })},
        {"owned", "",
         "how many the player has of each item, from 0 on, the coins in their letters, and the seconds that are left "
         "of the half hours that they have bought",
         [](auto&) {
             std::string all;
             for (int id = 0; id < item::count; id++)
                 all += std::to_string(ItemService::AlgorithmCount(GameItem(id))) + " ";
             int letters = 0;
             Mails::readAlmost();
             for (const Mail& mail : Mails::mails) letters += mail.claimed ? 0 : mail.coins;
             return all + std::to_string(letters) + " " + std::to_string(journey::superDice() + journey::extraCoins());
         }},
        {"answer", "QUERY N", "what the shell answers to an integer query: 1 133 makes a screen of 4:3",
         quietly([this](auto& l) { device.answers[int(numberIn(l.words[0]))] = int(numberIn(l.words[1])); }),
         Command::always},
        {"store", "KEY VALUE...", "sets a stored value: a number, true, false or a text in quotes",
         quietly([](auto& line) { stored::set(Store::get(), line); }), Command::either},
        {"spoil", "", "puts something odd in the place of many stored values, as another version or a bad file would",
         quietly([this](auto&) { stored::spoil(Store::get(), device.chance); }), Command::either},
        {"chance", "N",
         "what comes by chance, and what a player does who plays by chance, is the same each time from here on, "
         "whatever came before",
         quietly([this](auto& line) { chance::seed(device.chance = uint32_t(numberIn(line.words[0]))); })},
        {"print", "[KEY...]", "stored values as KEY = VALUE, or all of them",
         [](auto& line) { return stored::print(Store::get(), line); }, Command::either},
    };
    for (const DriverHook* hook : DriverHook::all()) {
        list.push_back({hook->name, hook->values, hook->does, [hook](auto& line) { return hook->run(line.words); },
                        hook->when == DriverHook::always ? Command::always : Command::playing});
    }
}

void Hands::launch() {
    SDL_LogSetOutputFunction([](void*, int, SDL_LogPriority, const char*) {}, nullptr);
    setLogListener([this](const std::string& line) {
        noteSounds();
        device.note(line);
        if (!damaged && lacking.empty() && line.find(" lacks ") != line.npos) lacking = line; // others follow from it
    });
    setWallClock([this] { return std::time_t(device.clock() + device.ahead()); },
                 [this] {
                     return Uptime{device.starts(), std::time_t(device.clock() - device.runsSince())};
                 });
    chance::seed(device.chance);
    Host::set(&host);
    files::setRoot(RESOURCES);
    Store::get().open(device.store);
    if (device.window) {
        window = Window::open("Cards", device.answers[1] * 720 / 100, 720);
        if (!window) throw Mistake("no window can be opened here");
        audio::open();
    }
    if (!recordsTo.empty()) audio::open(std::make_unique<Recorder>(recordsTo));
    if (measures) meter = std::make_unique<Meter>(device.answers[1], measures == slowPhone);
    game::launch();
    if (files::replaced(LevelData::fileName(LevelData::level()))) Stage::get().replace(parts().levelScene());
    frame();
}

std::string Hands::run(const std::string& text) {
    const Line line = readLine(text);
    const std::string said = find(list, line)->run(line);
    noteSounds();
    if (!lacking.empty()) throw Mistake(std::exchange(lacking, {}));
    return said;
}

void Hands::damage(const std::string& ending) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(RESOURCES)) {
        const std::string name = std::filesystem::relative(entry.path(), RESOURCES);
        if (entry.is_regular_file() && name.ends_with(ending)) files::replace(name, "");
    }
    damaged = true;
}

void Hands::noteSounds() {
    std::istringstream played(audio::heard());
    for (std::string file; std::getline(played, file);) device.note("sound " + file);
}

namespace {

/// They open when what lies behind them has been drawn. Here nobody draws it.
void openLeaves() {
    for (const auto& child : screen::scene().children())
        if (const auto leaves = std::dynamic_pointer_cast<Leaves>(child)) leaves->letSee();
}

} // namespace

void Hands::beginBesideOthers(const Feature& event) {
    if (event.run.type == EActivitiesType::none || event.running()) return;
    ActivitiesManager::begin(event.run);
    crowded = true;
}

void Hands::frame() {
    device.clock() += frameLength;
    if (!away) meter ? meter->frame(frameLength) : Stage::get().frame(frameLength);
    if (!meter && !device.window) openLeaves();
    if (afterFrame) afterFrame();
    // A frame apart, and half a second: in whichever rhythm something is tapped, what grows isn't taken for what rests.
    if (device.blind && !crowded && !away && ++passed % 30 < 2) reader.read(screen::scene());
    if (!device.window) return;
    if (!window->hear()) throw Mistake("the window was closed");
    window->paint();
}

void Hands::wait(double seconds) {
    for (long frames = std::lround(seconds / frameLength); frames > 0; frames--) frame();
}

void Hands::press(Point at, int finger) {
    fingers[finger] = at;
    Touches::get().press(finger, at);
    frame();
}

void Hands::drag(Point to, int finger) {
    if (!fingers.contains(finger)) throw Mistake("no finger is down: press first");
    const Point from = fingers[finger];
    for (int i = 1; i <= dragFrames; i++) {
        Touches::get().drag(finger, from + (to - from) * (float(i) / dragFrames));
        frame();
    }
    fingers[finger] = to;
}

void Hands::release(Point at, int finger) {
    if (!fingers.erase(finger)) throw Mistake("no finger is down: press first");
    Touches::get().release(finger, at);
    frame();
}

void Hands::tap(Point at) {
    press(at);
    release(at);
}

std::string Hands::tapNode(const std::string& path) {
    const auto node = screen::find(path).shared_from_this();
    const Point at = screen::middle(*node);
    const Size size = Stage::get().size();
    if (!Rect{0, 0, size.width, size.height}.contains(at)) {
        throw Mistake(format("'%s' lies outside the screen, at %.0f,%.0f", path.c_str(), at.x, at.y));
    }
    if (Stage::get().changing()) return "nobody hears it while the scene changes\n";
    press(at);
    const auto takers = Touches::get().takers(0);
    release(at);
    if (takers.empty()) return "nobody takes it\n";
    const bool taken = std::ranges::any_of(
        takers, [&](const auto& taker) { return screen::within(*node, *taker) || screen::within(*taker, *node); });
    return taken ? "" : screen::label(*takers.front()) + " takes it\n";
}

void Hands::picture(const std::string& file) {
    if (device.blind) return BlindPainter().frame(screen::scene());
    if (!window) window = Window::open("", device.answers[1] * 720 / 100, 720, Window::unseen);
    // While one screen fades over another, both may be more than the GPU has room for: the rest comes a moment later.
    constexpr double moment = 0.1, patience = 1;
    for (double waited = 0;; waited += moment) {
        if (!window || !window->savePicture(file)) throw Mistake("no picture can be drawn");
        if (!Painter::screen->lacking()) return;
        if (waited >= patience) throw Mistake("the GPU has no room for all that is seen");
        wait(moment);
    }
}

void Hands::key(const std::string& name) {
    std::string names;
    for (const auto& [known, key] : keys) {
        names += std::string(" ") + known;
        if (name != known) continue;
        Touches::get().key(key, true);
        frame();
        Touches::get().key(key, false);
        return frame();
    }
    throw Mistake("no key '" + name + "'; there are:" + names);
}

void Hands::shell(const Line& line) {
    if (line.words.size() == 2 && (line.words[0] == "bought" || line.words[0] == "restores")) {
        const int product = int(numberIn(line.words[1]));
        if (line.words[0] == "restores") return report([product] { reports::itemBought(product); });
        if (device.asked() != messages::purchase + product) throw Mistake("the game hasn't ordered it: see 'restores'");
        return serve();
    }
    if (line.rest == "video ready") return report([] { reports::videoStatus(1); });
    if (line.rest == "video watched") return report(reports::videoWatched);
    if (line.rest == "own-ad") return report(reports::showOurBigAd);
    throw Mistake("the shell never says '" + line.rest + "'; see --help");
}

void Hands::report(const std::function<void()>& what) {
    std::thread(what).join(); // as on a phone, it comes from elsewhere
    frame();
}

void Hands::serve() {
    const int asked = std::exchange(device.asked(), 0), product = asked - messages::purchase;
    if (asked == messages::video) report(reports::videoWatched);
    if (product > 0) report([product] { reports::itemBought(product); });
}

void Hands::background() {
    away = true;
    game::background();
}

void Hands::foreground() {
    game::foreground();
    away = false;
}
