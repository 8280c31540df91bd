#include "events/board/GrandPrize.h"

#include "events/RewardPopup.h"
#include "made/names/shell.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

class Prize : public RewardPopup {
public:
    using Popup::init;
    bool init(const GrandPrize& prize, std::function<void()> then) {
        const PopupStyle style{.sound = prize.sound};
        if (!RewardPopup::init(PartName(prize.layout), style, {{item::coins, prize.coins}}, {.then = std::move(then)}))
            return false;
        title(prize.title);
        setTextFloor(text(res::message), prize.message, 2);
        label(res::action_button, prize.button);
        tiles = {find(panel, res::amount)};
        setAmount(tiles.front(), prize.coins);
        onPress(res::action_button, nullptr, [this] { fly(); });
        if (prize.climbs) climb(prize.coins);
        return true;
    }

private:
    void climb(int coins) {
        constexpr Seconds comes = 0.6f, climbs = 1.8f;
        const auto show = [sum = tiles.front()](float now) { setAmount(sum, int(now)); };
        show(0);
        run(sequence({wait(comes), follow(climbs, 0, float(coins), show), call([this, coins] {
                          playSoundHelp("quillmoor_pas_loader");
                          setAmount(tiles.front(), coins);
                      })}));
        tell(comes + climbs);
    }
};

} // namespace

void showGrandPrize(Node& over, const GrandPrize& prize, std::function<void()> then) {
    openPopup<Prize>(over, 0, prize.name, prize, std::move(then));
}
