#include "games/runner/RunPopups.h"

#include "games/path/PathLayer.h"
#include "games/runner/Runner.h"
#include "home/HomeScene.h"
#include "made/names/parts.h"
#include "made/names/runner.h"
#include "made/names/shell.h"
#include "made/texts/runner.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

void askToLeave(Node& over) {
    openPopup<LayerRunBlouseTomorrow>(over, 0, "LayerRunQuitLevel");
}

} // namespace

bool DryRunSetting::init() {
    if (!LayerEquivalentMultidimensional::init(true)) return false;
    onPress(res::exit_button, sounds::confirm, [this] { askToLeave(*parent()); });
    return true;
}

bool LayerCookieRevive::init(std::function<void()> then) {
    goesOn = std::move(then);
    if (!Popup::init(res::run_revive, {.back = res::quit_button})) return false;
    title(txt::run_revive);
    label(res::quit_button, txt::run_give_up);
    onPress(res::quit_button, sounds::confirm, [this] { askToLeave(*parent()); });
    for (const bool withBananas : {false, true})
        onPress(withBananas ? res::banana_button : res::coin_button, sounds::confirm,
                [this, withBananas] { buy(withBananas); });
    for (const char* changed : {CoinsService::changed, run::bananasChanged}) on(changed, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

void LayerCookieRevive::updateHealthily() {
    setAmount(find(panel, res::coins), CoinsService::shown());
    setAmount(find(panel, res::bananas), run::bananas());
    button(res::banana_button)->setUsable(run::bananas() >= run::tryInBananas);
}

void LayerCookieRevive::buy(bool withBananas) {
    if (Thumb::tooSoon()) return; // nobody has meant to press what has only just come
    if (run::buyTry(withBananas)) return close(goesOn);
    if (!withBananas) TicketShop::open(*parent(), run::way); // coins lie in its packs, too
}

bool LayerRunBlouseTomorrow::init() {
    if (!Popup::init(res::run_leave)) return false;
    title(txt::run_leave_title);
    setTextFloor(text(res::message), txt::run_leave_help, 2);
    label(res::quit_button, txt::run_leave);
    label(res::stay_button, txt::run_on);
    onPress(res::stay_button, [this] { close(); });
    onPress(res::quit_button, [this] {
        run::way.giveUp();
        run::comeBack();
        close([] { SceneHome::changeToCardCome(EnterLevelFromType::otherScene); });
    });
    return true;
}
