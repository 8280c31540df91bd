#include "events/board/GrandPrize.h"

#include "made/names/shell.h"
#include "player/Rewards.h"
#include "shell/Popup.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

class Prize : public Popup {
public:
    using Popup::init;
    bool init(const GrandPrize& prize, const std::function<void()>& then) {
        if (!Popup::init(prize.layout, {.opens = 40, .sound = prize.sound})) return false;
        title(prize.title);
        setTextFloor(text(res::message), prize.message, 2);
        label(res::action_button, prize.button);
        setAmount(find(panel, res::amount), prize.coins);
        onPress(
            res::action_button,
            [this, collect = prize.collect, then] {
                const int coins = collect();
                if (coins) flyToPurse(*parent(), find(panel, res::amount), {item::coins, coins});
                close(then);
            },
            nullptr);
        return true;
    }
};

} // namespace

void showGrandPrize(Node& over, const GrandPrize& prize, std::function<void()> then) {
    openPopup<Prize>(over, 0, prize.name, prize, std::move(then));
}
