#include "games/climb/ShellClimbScreen.h"

#include <algorithm>

#include "events/RewardShow.h"
#include "games/climb/ShellClimbPopups.h"
#include "made/names/climb.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/climb.h"
#include "made/texts/general.h"
#include "player/Rewards.h"
#include "shell/Panda.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {
constexpr const char* itsButtons = "quillmoor_dev_taste";
}

void PrimitiveShellCompiler::open(Node& home) {
    openPopup<PrimitiveShellCompiler>(home, 0, res::LayerShellClimb);
}

bool PrimitiveShellCompiler::init() {
    if (!EventLayer::init(shellClimb, res::climb_board, {.sound = sounds::window})) return false;
    sea = find(panel, "sea");
    makeRoom();
    setTextFloor(find<Text>(sea, res::start_page, res::start_note), txt::climb_note, 3);
    for (const auto& place : {find(sea, res::top_page), find(panel, res::tower)})
        setAmount(find(place, res::badge), climb::topBonus);
    const auto ghost = find(sea, res::ghost_page);
    setTextFloor(find<Text>(ghost, res::message), txt::climb_ghost, 2);
    setTextFloor(text(res::found, "Text"), txt::climb_found);
    const auto treats = find<Button>(ghost, res::treat_button), givesUp = find<Button>(ghost, res::give_up_button);
    setTextFloor(find<Text>(treats, "Text"), txt::climb_treat);
    setTextFloor(find<Text>(givesUp, "Text"), txt::climb_give_up);
    for (int i = 0; i < climb::shells; i++) onPress(shell(i), nullptr, [this, i] { pick(i); });
    onPress(res::action_button, itsButtons, [this] { press(); });
    onPress(treats, itsButtons, [this] {
        if (climb::treat()) closeShells();
    });
    onPress(givesUp, itsButtons, [this] { askToLeave(); });
    onPress(res::close_button, sounds::confirm, [this] { climb::isClimbing() ? askToLeave() : close(); });
    updateHealthily();
    return true;
}

/// On a tablet there is less beside the tower.
void PrimitiveShellCompiler::makeRoom() {
    const float lacking = -std::min(float(layoutShift()), 0.f); // on each side
    for (const int name : {res::title_board, res::countdown}) {
        const auto part = find(panel, name);
        part->setPosition(part->position() + Point{lacking, 0});
    }
    const auto foot = find(panel, res::found);
    foot->setScale(1 - lacking * 0.0024f);
    foot->setPosition(foot->position() + Point{lacking * 0.12f, 0});
    sea->setScale(1 - lacking * 0.0014f);
    sea->setPosition(sea->position() - Point{lacking * 0.12f, 0});
}

PrimitiveShellCompiler::ButtonPtr PrimitiveShellCompiler::shell(int which) const {
    return find<Button>(sea, series(res::sea_shell, which + 1));
}

std::shared_ptr<Figure> PrimitiveShellCompiler::look(int which) const {
    return find<Figure>(shell(which), res::figure);
}

void PrimitiveShellCompiler::updateHealthily() {
    const bool climbs = climb::isClimbing(), caught = climb::isCaught(), atTop = climb::atTop();
    find(sea, res::start_page)->setVisible(!climbs);
    find(sea, res::ghost_page)->setVisible(caught); // above the shells: no tap that was meant for one lands on it
    find(panel, res::countdown)->setVisible(!caught);
    find(sea, res::top_page)->setVisible(atTop);
    const int coins = climb::startPrice();
    setTextFloor(find<Text>(sea, res::start_page, res::advice), coins ? txt::run_no_tickets : txt::climb_beware);
    for (int i = 0; i < climb::shells; i++) {
        shell(i)->setVisible(!atTop);
        shell(i)->setEnabled(climbs);
    }
    showFloor(std::max(climb::floor(), 0));
    showFound();
    showTickets();

    const auto main = button(res::action_button);
    main->setVisible(!caught && climb::floor() != 0);
    setTextFloor(find<Text>(main, "Text"), climbs ? txt::collect : txt::play);
    const auto price = find(main, res::price);
    price->setVisible(!climbs);
    find<Sprite>(price, "picture")->setPicture(coins ? "ui/coin.png" : "tickets/shell_climb.png");
    setAmount(price, coins ? coins : climb::price);
    const auto treat = find(sea, res::ghost_page, res::treat_button, res::price);
    treat->setVisible(climb::treatPrice() > 0);
    setAmount(treat, climb::treatPrice());
}

void PrimitiveShellCompiler::showFloor(int floor) {
    constexpr int own = 3, signs = 5;
    find(panel, res::tower, "haze")->setVisible(floor < climb::top - signs + own);
    for (int i = 1; i <= signs; i++) {
        const auto sign = find(panel, res::tower, series(res::floor_sign, i));
        const int number = floor + i - own + 1; // as players count
        sign->setVisible(number > 0 && number <= climb::top + 1);
        setTextFloor(find<Text>(sign, "Text"), std::to_string(number));
    }
}

void PrimitiveShellCompiler::showFound() {
    const auto goods = climb::won();
    find(panel, res::found)->setVisible(!goods.empty());
    fitRewards(find(panel, res::found, res::holder), goods, {600, 138});
}

/// The main button: up, or out with everything.
void PrimitiveShellCompiler::press() {
    if (climb::isClimbing()) return climb::atTop() ? collect() : askToLeave();
    if (climb::start()) closeShells();
}

void PrimitiveShellCompiler::pick(int chosen) {
    constexpr Seconds opens = 1.117f, climbs = 0.5f, looks = 2;
    const auto found = climb::pick(chosen);
    if (std::ranges::all_of(found.held, [](const Item& held) { return held.count == 0; })) return;
    playSoundHelp("quillmoor_pro_metaprogramming");
    openShell(chosen, found.held[size_t(chosen)], true);
    after(opens, [this, ghost = found.ghost] {
        if (!ghost) return climbOn();
        playSoundHelp("quillmoor_abs_loop");
        panda::isSorry();
    });
    after(opens + climbs, [this, found, chosen] {
        if (!found.ghost) playSoundHelp("quillmoor_pro_dry");
        showFound();
        for (int i = 0; i < climb::shells; i++)
            if (i != chosen) openShell(i, found.held[size_t(i)], false);
    });
    tell(opens + climbs + looks, [this, ghost = found.ghost] { ghost ? updateHealthily() : closeShells(); });
}

void PrimitiveShellCompiler::openShell(int which, Item held, bool chosen) {
    constexpr Colour pale{150, 160, 185};
    const auto figure = look(which);
    const auto body = find(figure->drawn(), res::body), holder = find(body, res::holder);
    setReward(body, held);
    if (held.count == 0) {
        holder->removeChildren();
        holder->add(create<Sprite>("climb/ghost.png"));
        holder->children().front()->setScale(0.6f);
        find<Text>(body, res::badge, "Text")->setString("!");
    }
    figure->play("opens", false);
    if (!chosen) figure->setColour(pale);
}

/// The panda hops a floor higher.
void PrimitiveShellCompiler::climbOn() {
    constexpr float step = 74;
    constexpr Seconds hops = 0.35f, sinks = 0.3f;
    const auto tower = find(panel, res::tower), panda = find(tower, res::climber);
    const Point foot = tower->position(), place = panda->position();
    panda->run(sequence({jumpTo(hops, place + Point{0, step}, 40), moveTo(sinks, place)}));
    after(hops, [this, tower, foot] {
        showFloor(climb::floor());
        tower->setPosition(foot + Point{0, step});
        tower->run(ease(Ease::sineOut, moveTo(sinks, foot)));
    });
}

void PrimitiveShellCompiler::closeShells() {
    constexpr Seconds comes = 0.4f;
    updateHealthily();
    for (int i = 0; i < climb::shells; i++) {
        look(i)->setColour(white);
        look(i)->play("comes", false);
        look(i)->queue("rests", true);
        shell(i)->setEnabled(false); // the ghost's buttons were in front of it
        after(comes, [this, i] { shell(i)->setEnabled(climb::isClimbing()); });
    }
    if (climb::atTop()) playSoundHelp("quillmoor_ato_firmware");
}

/// With nothing won yet there is nothing to ask: the tower waits.
void PrimitiveShellCompiler::askToLeave() {
    if (climb::floor() == 0) return close();
    openPopup<LayerClimbLeave>(*parent(), 0, "LayerClimbLeave", whileHere([this] { collect(); }));
}

void PrimitiveShellCompiler::collect() {
    if (climb::isCaught()) {
        climb::giveUp();
        return closeShells();
    }
    const auto goods = climb::collect();
    const auto land = whileHere([this, count = goods.size()] {
        constexpr Seconds last = 0.45f, apart = 0.1f; // as they have left
        for (size_t i = 0; i < count; i++)
            after(std::max(last - apart * float(i), 0.f), [] { playSoundHelp("quillmoor_for_computer"); });
    });
    if (!goods.empty()) showRewardList(*parent(), goods, {.then = land});
    closeShells();
}
