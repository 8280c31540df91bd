// tests/drive: plays the real game from a script.
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <deque>
#include <fstream>
#include <iostream>
#include <numeric>
#include <sstream>

#include "Script.h"

namespace {

constexpr const char* introduction =
    R"(tests/drive [OPTIONS] SCRIPT      plays the real game from a script, or from standard input when it is '-'

  --seed N                           chance, 1 unless given: the same seed plays the same evening
  --clock "2026-03-15 12:00:00"      the time of day at the beginning, in UTC
  --language N                       the phone's, 0 (English) unless given, as resources/texts/languages.txt counts them
  --store FILE                       keeps what the game remembers; a fresh store unless given
  --window                           shows the game while it plays, at its real pace
  --blind                            'picture' goes through the motions but keeps nothing: for tests, as it is quicker

One command a line; # begins a comment. A NODE is named as 'nodes' lists it, or by a path: popup/close_button.
A point is in design points, 720 high, y up. Nothing is drawn until 'picture' asks for it.
With --blind, a script fails where a text on the screen is too small to read or hangs into the next one: in English,
where it would do so in any other language.

)";

struct Options {
    std::string script, clock = "2026-03-15 12:00:00", store;
    uint32_t seed = 1;
    int language = 0;
    bool window = false, blind = false, help = false;
};

Options read(const std::vector<std::string>& words) {
    Options options;
    for (size_t i = 0; i < words.size(); i++) {
        const auto value = [&] {
            if (i + 1 == words.size()) throw Mistake(words[i] + " wants a value");
            return words[++i];
        };
        const std::string& word = words[i];
        if (word == "--help")
            options.help = true;
        else if (word == "--window")
            options.window = true;
        else if (word == "--blind")
            options.blind = true;
        else if (word == "--seed")
            options.seed = uint32_t(numberIn(value()));
        else if (word == "--clock")
            options.clock = value();
        else if (word == "--language")
            options.language = int(numberIn(value()));
        else if (word == "--store")
            options.store = value();
        else if (word.starts_with("--") || !options.script.empty())
            throw Mistake("what is '" + word + "'? See --help");
        else
            options.script = word;
    }
    if (options.script.empty() && !options.help) throw Mistake("which script? See --help");
    return options;
}

double readClock(const std::string& text) {
    std::tm time{};
    const char* end = strptime(text.c_str(), "%Y-%m-%d %H:%M:%S", &time);
    if (!end || *end) throw Mistake("the clock is set like this: --clock \"2026-03-15 12:00:00\"");
    return double(timegm(&time));
}

/// Without the sounds: a card alone makes three.
std::string lastLines(const std::string& text, size_t lines) {
    std::deque<std::string> last;
    std::istringstream all(text);
    for (std::string line; std::getline(all, line);) {
        if (line.starts_with("sound ")) continue;
        last.push_back(line + "\n");
        if (last.size() > lines) last.pop_front();
    }
    return std::accumulate(last.begin(), last.end(), std::string());
}

int play(const Options& options) {
    std::ifstream file(options.script);
    std::istream& lines = options.script == "-" ? std::cin : file;
    if (!lines) throw Mistake("no script " + options.script);
    const bool talks = options.script == "-" && isatty(STDIN_FILENO); // someone types: a mistake ends nothing

    Device device(options.store, readClock(options.clock), options.seed, options.window);
    device.blind = options.blind;
    device.answers[3] = options.language;
    Script script(device);
    int number = 0;
    try {
        for (std::string line; std::getline(lines, line);) {
            number++;
            try {
                std::cout << script.run(line) << std::flush;
            } catch (const Mistake& mistake) {
                if (!talks) throw;
                std::cout << mistake.what() << std::endl;
            }
        }
        script.finish();
        return 0;
    } catch (const Mistake& mistake) {
        const std::string wrong = options.script + ":" + std::to_string(number) + ": " + mistake.what();
        std::cout << wrong << "\n";
        if (const std::string log = lastLines(device.news(), 60); !log.empty())
            std::cout << "The log ends with\n" << log << wrong.substr(0, wrong.find('\n')) << "\n";
        return 1;
    }
}

} // namespace

/// As in tests/main.cpp.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0:external_symbolizer_path=/usr/bin/addr2line";
}
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libgallium\n";
}

int main(int count, char** words) {
    setenv("TZ", "UTC", 1);
    setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1); // the desktop stays alone
    tzset();
    try {
        const Options options = read({words + 1, words + count});
        if (!options.help) return play(options);
        Device device("/dev/null", 0, 0, false);
        std::cout << introduction << Script(device).help();
        return 0;
    } catch (const std::exception& mistake) {
        std::cerr << "tests/drive: " << mistake.what() << "\n";
        return 2;
    }
}
