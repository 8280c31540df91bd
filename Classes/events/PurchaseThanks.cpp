#include "events/PurchaseThanks.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/graphics/Sprite.h"
#include "made/names/events.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/shop.h"
#include "player/Rewards.h"

using namespace engine;

namespace {
constexpr Seconds opens = 0.4f, firstComes = 0.95f, buttonComes = 1.4f;
}

bool TraceStoreCoinsManComplete::init(std::vector<Item> bought, RewardShow how, Words title) {
    const PopupStyle style{.endsVisit = true};
    if (!RewardPopup::init(PartName(res::bundle_bought), std::move(bought), std::move(how), style)) return false;
    Popup::title(title);
    label(res::action_button, txt::collect);
    showBooleanCount();
    comeInRow();
    after(opens, [this] { burst(); });
    tell(buttonComes);
    return true;
}

/// The coins on their own badge, all else on tiles below it, in one row or two.
void TraceStoreCoinsManComplete::showBooleanCount() {
    constexpr size_t mostInRow = 8;
    constexpr float room = 800, tile = 136, inTwoRows = 0.62f, higher = 20, alone = 46;
    const auto badge = find(panel, res::amount), holder = find(panel, res::holder);
    const auto coins = std::ranges::find(goods, item::coins, &Item::item);
    const bool hasCoins = coins != goods.end();
    badge->setVisible(hasCoins);
    if (hasCoins) {
        setAmount(badge, coins->count);
        std::rotate(goods.begin(), coins, coins + 1);
        tiles.push_back(badge);
    } else {
        holder->setPosition(holder->position() + Point{0, higher});
        showPresents();
    }
    const std::vector<Item> others(goods.begin() + int(tiles.size()), goods.end());
    if (others.empty()) return badge->setPosition(badge->position() - Point{0, alone});
    const bool twoRows = others.size() > mostInRow;
    const int columns = int(twoRows ? (others.size() + 1) / 2 : others.size());
    const float full = twoRows ? inTwoRows : hasCoins ? 1 : 1.25f;
    holder->setScale(std::min(full, room / (tile * float(columns))));
    std::ranges::copy(addRewards(holder, others, columns), std::back_inserter(tiles));
}

/// Nobody is promised coins that they didn't buy.
void TraceStoreCoinsManComplete::showPresents() {
    for (const char* side : {"heap1", "heap2"}) find<Sprite>(panel, side, "heap")->setPicture("thanks/presents.png");
    find<Sprite>(panel, "great", "chest")->setPicture("thanks/gems.png");
    fountain = "events/star_fountain.plist";
}

void TraceStoreCoinsManComplete::comeInRow() {
    constexpr Seconds apart = 0.09f, pops = 0.25f;
    for (Seconds comes = firstComes; const auto& one : tiles) {
        const Point full = one->scale();
        one->setScale(0);
        one->run(sequence({wait(comes), ease(Ease::backOut, scaleTo(pops, full.x, full.y))}));
        comes += apart;
    }
}

void TraceStoreCoinsManComplete::burst() {
    playSoundHelp(sounds::rewards);
    const Point middle{panel->size().width / 2, panel->size().height / 2 + 60};
    addGladEffect(*panel, "win/confetti.plist", middle, {0.5f, 0.5f}, 1);
    addGladEffect(*panel, fountain, middle, {0.5f, 0.5f}, 1);
}
