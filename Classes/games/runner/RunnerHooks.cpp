// Commands of tests/drive: any level at once, and somebody who runs it.
#include <algorithm>
#include <stdexcept>

#include "Young/DriverHooks.h"
#include "Young/Random.h"
#include "Young/Settings.h"
#include "engine/core/Stage.h"
#include "games/runner/RunScene.h"
#include "games/runner/Runner.h"
#include "games/runner/model/RunPlayer.h"

using namespace engine;

namespace {

// Finds the layer by the name that SceneCareRun gives it, so the two names must agree. It throws
// when there is no scene or the scene holds no run, which lets the hooks below use the result
// without a test.
DaughterGameRun& game() {
    const Node* scene = Stage::get().scene();
    const auto found = scene ? scene->child<DaughterGameRun>("DaughterGameRun") : nullptr;
    if (!found) throw std::runtime_error("there is no run: 'run 1' begins one");
    return *found;
}

int number(const std::string& word, int least, int most) {
    const int read = std::atoi(word.c_str());
    if (read < least || read > most) throw std::runtime_error("'" + word + "' isn't one of them");
    return read;
}

const DriverHook begins("run", "LEVEL [LETTER]",
                        "a run through this level of the runner, which is paid for; or from this letter of its map on",
                        [](const auto& words) {
                            constexpr int longest = 2000, letter = 48;
                            const int level = number(words[0], 1, RunLevel::count);
                            // Splits the level the way run::level() puts it together: level 10
                            // becomes board 8 with 2 restarts, level 5 becomes board 5 with none.
                            // The two names are those under which Runner.cpp stores these numbers.
                            const int board = std::min(level, Path::boards);
                            TombDefaultInt("monkey_level", board);
                            TombDefaultInt("monkey_restart_times", level - board);
                            // Marks the run as paid for; otherwise win() would ignore it.
                            run::way.deal(board);
                            SceneCareRun::open(*Stage::get().scene());
                            // Looked up after open(), so that the skip goes to the new run. Letter
                            // 10 means 480 units on.
                            if (words.size() > 1) game().skip(float(number(words[1], 0, longest) * letter));
                            return std::string();
                        });

const DriverHook leads("leads", "[SLIP]",
                       "somebody leads the runner, whose finger errs by so many hundredths of a second, each time in "
                       "another way",
                       [](const auto& words) {
                           const float slip = words.empty() ? 0 : float(number(words[0], 0, 100)) / 100;
                           const auto seed = unsigned(chance::number());
                           const auto player = std::make_shared<RunPlayer>(RunPlayer::Habits{.slip = slip}, seed);
                           // The callback outlives this command, so it shares ownership of the
                           // player. The layer is held by a plain pointer, as it is the one that
                           // runs the callback.
                           const auto lead = [player, panda = &game()](Seconds) {
                               if (panda->run().over()) return;
                               constexpr int finger = 7;
                               const auto act = player->next(panda->run());
                               if (act == RunPlayer::press) panda->press(finger);
                               // Noted before the swipe puts a finger down. With no finger on the
                               // screen a swipe is press, drag and release; with one already
                               // holding, it is the drag alone, and the finger stays down.
                               const bool lifted = !panda->run().touching;
                               if (act == RunPlayer::swipe && lifted) panda->press(finger);
                               if (act == RunPlayer::swipe) panda->drag(finger, {0, -100});
                               if (act == RunPlayer::swipe && lifted) panda->release(finger);
                               if (act == RunPlayer::release) panda->release(finger);
                           };
                           game().everyFrame(lead, "leads");
                           return std::string();
                       });

const DriverHook tells("runs", "", "how far the runner has come", [](const auto&) {
    const Run& now = game().run();
    // Indexed by the state's number, so the words must keep the order of the states in Run.
    constexpr const char* states[] = {"running", "standing", "jumping", "falling",  "gliding",
                                      "down",    "hanging",  "riding",  "finished", "dropping"};
    return std::string(states[now.state]) + " at " + std::to_string(int(now.at())) + ", " +
           std::to_string(int(now.progress() * 100)) + "%, " + std::to_string(now.bananas) + " bananas";
});

} // namespace
