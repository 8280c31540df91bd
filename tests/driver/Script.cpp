#include "Script.h"

#include <random>

#include "AnyEnd.h"
#include "engine/core/Log.h"
#include "engine/store/Store.h"

using engine::Store;

Script::Script(Device& on) : device(on), player(on) {
    own = {
        {"start", "", "launches the game", quietly([this](auto&) { start(); })},
        {"kill", "", "ends it at once, keeping only what was committed", quietly([this](auto&) { game.reset(); })},
        {"evening", "LEVELS [KILLS]", "levels, with the game killed and started again at so many random moments",
         [this](auto& line) {
             return evening(int(numberIn(line.words[0])), line.words.size() > 1 ? int(numberIn(line.words[1])) : 0);
         }},
        {"visits", "EVENT KILLS", "the player plays a timed event, killed and started again at so many random moments",
         quietly([this](auto& line) { visits(line.words[0], int(numberIn(line.words[1]))); })},
        {"ends", "[EVENT]",
         "each timed event, or this one, ends at the moments that its habits tell: who sees that, and whose game is "
         "killed there, has no less than who has taken all in time",
         quietly([this](auto& line) { ends(line.rest); })},
        {"endings", "TIMES [EVENT]",
         "each timed event, or this one, is played for a while, and ends at so many random moments: who looks on, is "
         "away or plays a level then has no less than who has taken all in time",
         quietly([this](auto& line) {
             endAtAnyMoment(*this, device, int(numberIn(line.words[0])), line.words.size() > 1 ? line.words[1] : "");
         })},
        {"clock", "+SECONDS", "so much time passes", quietly([this](auto& line) {
             if (numberIn(line.rest) < 0) throw Mistake("time doesn't go back; 'turn' makes the phone's clock wrong");
             device.clock() += numberIn(line.rest);
         })},
        {"turn", "SECONDS", "the phone's clock is wrong from now on: so much ahead, behind when negative, right with 0",
         quietly([this](auto& line) { device.ahead() = numberIn(line.rest); })},
        {"reboot", "", "the phone is started anew, and with it the game", quietly([this](auto&) {
             game.reset();
             device.reboot();
         })},
        {"log", "", "messages, analytics events and sounds since last asked", [this](auto&) { return device.news(); }},
        {"expect", "TEXT...", "fails unless the last command's output holds this",
         quietly([this](auto& line) { expect(line.rest, true); })},
        {"reject", "TEXT...", "fails if it does", quietly([this](auto& line) { expect(line.rest, false); })},
    };
}

std::string Script::run(const std::string& text) {
    const Line line = readLine(text);
    if (line.command.empty()) return {};
    if (const Command* command = find(own, line)) {
        const std::string said = command->run(line);
        if (command->name == "expect" || command->name == "reject") return {};
        return last = said;
    }
    const Command* command = find(player.commands(), line);
    if (!command) throw Mistake("no command '" + line.command + "'; see tests/drive --help");
    return last = play(*command, text);
}

std::string Script::play(const Command& command, const std::string& text) {
    std::string said;
    if (game) {
        said = game->ask(text);
    } else if (command.when == Command::playing) {
        throw Mistake("no game is running: start comes first");
    }
    if (command.when == Command::always) return player.run(text);
    if (!game) {
        Store::get().open(device.store);
        said = player.run(text);
        Store::get().close();
    }
    if (command.name == "quit") {
        game->end();
        game.reset();
    }
    return said;
}

void Script::start() {
    if (game) throw Mistake("the game is already running");
    game = std::make_unique<GameProcess>([this] {
        player.launch();
        return [this](const std::string& line) { return player.run(line); };
    });
    device.chance++; // another evening is another chance
}

std::string Script::evening(int levels, int kills) {
    const int longest = kills ? levels * 60 / kills + 1 : 0; // seconds between two kills; a level takes about forty
    constexpr int day = 86'400;
    const double began = device.clock();
    std::mt19937 chance(device.chance);
    for (int i = 0; i <= kills; i++) {
        if (!game) start();
        const std::string limit = i < kills ? " " + std::to_string(chance() % longest) : "";
        const std::string said = game->ask("levels " + std::to_string(levels) + limit);
        const int days = int((device.clock() - began) / day);
        if (!said.empty()) return engine::format("killed %d times in %d days; %s", i, days, said.c_str());
        game.reset();
    }
    return {};
}

void Script::visits(const std::string& event, int kills) {
    constexpr int longest = 10'000, levels = 1000; // milliseconds; and more than anybody wins in them
    std::mt19937 chance(device.chance);
    while (kills--) {
        if (!game) start();
        game->ask("wait 0.5");
        game->ask("screen " + event);
        game->ask(engine::format("levels %d %.3f", levels, chance() % longest / 1000.0));
        game.reset();
    }
}

void Script::finish() {
    if (game) run("quit");
}

void Script::expect(const std::string& text, bool there) const {
    if ((last.find(text) != std::string::npos) == there) return;
    throw Mistake((there ? "missing" : "unwanted") + (" '" + text) + "' in what the last command said:\n" + last);
}

std::string Script::help() const {
    std::string text;
    for (const auto* list : {&own, &player.commands()}) {
        for (const auto& command : *list) {
            const std::string usage = command.name + " " + command.values;
            text += engine::format("  %-34s %s\n", usage.c_str(), command.does.c_str());
        }
    }
    return text;
}
