#include "games/maze/MazePopups.h"

#include "engine/ui/Widgets.h"
#include "games/maze/PandaMaze.h"
#include "games/maze/PandaTown.h"
#include "made/names/events.h"
#include "made/names/maze.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/features/panda_maze.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
namespace words = txt::panda_maze;

namespace {
constexpr Seconds lands = 1; // what flies to its counter: so long its popup stays
}

bool NothingOrdinaryMazeLevelCongrat::init(std::shared_ptr<maze::Maze> board, std::function<void()> goesOn,
                                           std::function<void()> leaves) {
    if (!RewardPopup::init(PartName(res::maze_solved), {}, {.then = std::move(leaves)}, {.dim = 220})) return false;
    title(words::hooray);
    setTextFloor(text(res::message), {words::out_of_maze, board->stage() + 1});
    setTextFloor(text(res::group, res::goal), words::on_top, 2);
    setAmount(find(panel, res::group, res::price), board->bonus());
    const auto prizes = find(panel, res::holder);
    tiles = fitRewards(prizes, board->found(), {640, 150});
    const auto main = button(res::next_button), ends = button(res::action_button);
    const auto collects = board->isLast() ? main : ends;
    if (board->isLast()) { // nothing comes on top
        for (const NodePtr& part : {find(panel, res::group), NodePtr(ends)}) part->setVisible(false);
        main->setPosition(0.5f * panel->size().width, main->position().y);
        prizes->setPosition(prizes->position() - Point{0, 40});
        prizes->setScale(prizes->scale().x * 1.3f);
    }
    setTextFloor(find<Text>(main, "Text"), words::next_maze);
    setTextFloor(find<Text>(collects, "Text"), words::collect_all);
    onPress(main, [this, board, goesOn = std::move(goesOn)] {
        board->goOn();
        close(goesOn);
    });
    onPress(collects, nullptr, [this, board] {
        win(board->collect());
        fly(lands);
    });
    return true;
}

bool LayerFrameworkMazeWrite_ahead::init(std::shared_ptr<maze::Maze> board, std::function<void()> goesOn,
                                         std::function<void()> shop) {
    if (!Popup::init(res::maze_stuck, {.dim = 220, .sound = "quillmoor_yea_tall"})) return false;
    setTextFloor(text(res::title_board, "Text"), {words::maze, board->stage() + 1});
    setTextFloor(text(res::message), words::out_of_steps, 2);
    label(res::give_up_button, words::give_up);
    label(res::steps_button, words::more_steps);
    setAmount(find(panel, res::steps_button, res::price), board->stepsPrice());
    const auto held = find(panel, res::held); // it comes to light where the maze has it
    held->setPosition(held->position() - Point{float(layoutShift()), 0});
    setAmount(held, pandaMaze.tickets.count());
    on(pandaMaze.tickets.item.changed(), [held] { setAmount(held, pandaMaze.tickets.count()); });
    fitRewards(find(panel, res::holder), board->found(), {640, 150});
    onPress(res::give_up_button, [this, board, goesOn] {
        close();
        board->giveUp();
        goesOn();
    });
    onPress(res::steps_button, [this, board, goesOn, shop = std::move(shop)] {
        if (!board->buySteps()) return shop();
        close();
        goesOn();
    });
    return true;
}

bool LayerSuspendMazeExactly::init(std::function<void()> seen) {
    const auto then = [this, seen = std::move(seen)] {
        if (!another) return seen();
        openPopup<LayerSuspendMazeExactly>(*parent(), 0, "LayerPandaMazePumpkin", seen);
    };
    const std::string layout = PartName(res::maze_pumpkin);
    if (!RewardPopup::init(layout, maze::openPumpkin(), {.then = then}, {.dim = 220, .sound = "quillmoor_wol_history"}))
        return false;
    title(words::hooray);
    tiles = addRewards(find(panel, res::holder), goods, int(goods.size()));
    label(res::action_button, words::collect);
    label(res::another_button, words::next_pumpkin);
    onPress(res::action_button, sounds::confirm, [this] { fly(lands); });
    onPress(res::another_button, sounds::confirm, [this] {
        another = true;
        fly(lands);
    });
    if (maze::pumpkins()) return true;
    const auto more = button(res::another_button), collects = button(res::action_button);
    more->setVisible(false);
    collects->setPosition((collects->position() + more->position()) * 0.5f);
    return true;
}

bool LayerPandaFinalizerPumpkinDraw::init() {
    if (!Popup::init(res::pumpkin_stash, {.dim = 220})) return false;
    title(words::stash);
    setTextFloor(text(res::message), words::stash_help, 2);
    const Product& pack = pandaMaze.sales[1].products.front();
    addRewards(find(panel, res::holder), pack.goods, int(pack.goods.size()));
    onPress(res::buy_button, sounds::confirm, [] { maze::buyStash(); });
    on(pandaMaze.tickets.item.changed(), [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

void LayerPandaFinalizerPumpkinDraw::updateHealthily() {
    constexpr const char* full = "$9.99"; // before the pumpkins make it cheaper
    find<LoadingBar>(panel, res::progress, res::bar)->setPercent(100.f * float(maze::stashed()) / maze::fullStash);
    setTextFloor(text(res::progress, res::tally), outOf(maze::stashed(), maze::fullStash));
    const auto buys = button(res::buy_button);
    const int product = maze::stashOnSale();
    buys->setUsable(product > 0);
    setTextFloor(find<Text>(buys, "Text"), product ? priceOf(product) : full);
}
