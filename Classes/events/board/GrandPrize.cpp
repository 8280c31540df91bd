#include "events/board/GrandPrize.h"

#include "Young/Effects.h"
#include "events/RewardPopup.h"
#include "events/board/BoardPlaces.h"
#include "made/names/shell.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

class Prize : public RewardPopup {
public:
    using Popup::init;
    bool init(const GrandPrize& prize, std::function<void()> then) {
        const PopupStyle style{.sound = prize.sound};
        if (!RewardPopup::init(PartName(prize.layout), {{item::coins, prize.coins}}, {.then = std::move(then)}, style))
            return false;
        title(prize.title);
        setTextFloor(text(res::message), prize.message, 2);
        label(res::action_button, prize.button);
        tiles = {find(panel, res::amount)};
        onPress(res::action_button, prize.taken, [this, flies = prize.flies] { fly(flies); });
        if (prize.counts) {
            countUp(prize.coins, prize.bonus);
        } else {
            setAmount(tiles.front(), prize.coins);
            burst();
        }
        return true;
    }

private:
    /// The button comes with the whole sum.
    void countUp(int coins, int bonus) {
        constexpr Seconds comes = 0.6f, climbs = 1.5f, apart = 0.06f;
        const Seconds adds = bonus ? 0.75f : 0;
        const auto sum = tiles.front();
        const auto collects = button(res::action_button);
        setAmount(sum, 0);
        collects->setVisible(false);
        const auto ticks = sequence({call([] { playSoundHelp("quillmoor_cas_combo"); }), wait(apart)});
        run(sequence(
            {wait(comes),
             together({repeat(int(climbs / apart), ticks),
                       follow(climbs, 0, float(coins - bonus), [sum](float now) { setAmount(sum, int(now)); })}),
             call([this, sum, bonus] {
                 if (!bonus) return;
                 showFound(*panel, sum->position() - Point{0, 120}, "+" + TextTable::getWindowsString(bonus));
             }),
             wait(adds), call([this, sum, coins, collects] {
                 playSoundHelp("quillmoor_pas_loader");
                 setAmount(sum, coins);
                 burst();
                 collects->setScale(0.6f);
                 collects->run(sequence({show(), ease(Ease::backOut, scaleTo(0.3f, 1))}));
             })}));
        tell(comes + climbs + adds);
    }
    /// From behind the board: what stands there has to be read.
    void burst() {
        const Point top{panel->size().width / 2, panel->size().height};
        addGladEffect(*panel, "win/confetti.plist", top, {0.5f, 0.5f}, 1.4f)->setZ(-1);
    }
};

} // namespace

void showGrandPrize(Node& over, const GrandPrize& prize, std::function<void()> then) {
    openPopup<Prize>(over, 0, prize.name, prize, std::move(then));
}
