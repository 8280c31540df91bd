#include "games/climb/ShellClimb.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"

namespace {

void pay(Evening& player, const char* what, int price, const std::string& button) {
    if (price > player.books.owned()[item::coins])
        return player.hammer(button.substr(0, button.find('/')) + "/close_button");
    if (price > 0 && !player.considers(button)) return;
    if (price > 0) player.books.expect(what, {{item::coins, -price}});
    player.hammer(button);
    player.books.settle();
}

void collect(Evening& player, const char* button) {
    Books::Changes brings;
    for (const Item& reward : climb::won()) player.books.gets(reward, brings);
    if (!brings.empty()) player.books.expect("a climb's prizes", brings);
    player.hammer(button);
    player.books.settle();
}

void play(Evening& player) {
    if (player.sometimes(10)) return player.hammer("LayerShellClimb/close_button");
    if (!climb::isClimbing()) return pay(player, "a climb", climb::startPrice(), "LayerShellClimb/action_button");
    if (climb::isCaught()) {
        if (player.sometimes(40)) return player.hammer("LayerShellClimb/give_up_button");
        return pay(player, "a treat", climb::treatPrice(), "LayerShellClimb/treat_button");
    }
    if (climb::atTop()) return collect(player, "LayerShellClimb/action_button");
    if (player.mood == player.takes || player.sometimes(10)) {
        if (screen::seen("LayerShellClimb/action_button")) player.hammer("LayerShellClimb/action_button");
        return;
    }
    const int floor = climb::floor();
    const std::string shell = engine::format("LayerShellClimb/sea_shell%d", 1 + player.below(climb::shells));
    if (!screen::enabled(shell)) return player.hands.wait(player.look);
    player.hammer(shell);
    if (climb::floor() > floor + 1) throw Mistake("a hurried thumb climbs two floors");
}

void leave(Evening& player) {
    if (climb::isCaught())
        return player.hammer("LayerClimbLeave/" + std::string(player.sometimes(50) ? "stay_button" : "leave_button"));
    if (player.sometimes(40)) return player.hammer("LayerClimbLeave/stay_button");
    collect(player, "LayerClimbLeave/leave_button");
}

const Habit tower{"LayerShellClimb", play};
const Habit question{"LayerClimbLeave", leave};
const EndHabit top{
    {.event = FeatureId::shellClimb, .stored = {"shell_floor 29"}, .takes = {"tap LayerShellClimb/action_button"}}};
const EndHabit ghost{{.event = FeatureId::shellClimb,
                      .stored = {"shell_floor 12", "shell_caught 1", "shell_rewards \"3*1*2*1*1*0*0*1*0*0*0*0*0\""},
                      .takes = {"tap LayerShellClimb/treat_button", "tap LayerShellClimb/close_button",
                                "tap LayerClimbLeave/leave_button"}}};

} // namespace
