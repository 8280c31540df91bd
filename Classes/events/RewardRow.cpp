#include "events/RewardRow.h"

#include <algorithm>
#include <iterator>

#include "Young/Sound.h"
#include "engine/layout/Layout.h"
#include "made/names/events.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/home.h"
#include "player/Rewards.h"
#include "shell/VisibleSize.h"

using namespace engine;

bool LayerQuestTraveling::init(std::vector<Item> won, Point from) {
    if (!RewardPopup::init(PartName(res::reward_row), std::move(won))) return false;
    title(txt::quest_complete);
    label(res::action_button, txt::collect);
    playSoundHelp(sounds::itemsFly);
    comeFrom(from, 1);
    return true;
}

bool LayerQuestTraveling::init(std::vector<Item> won, Point from, Seconds flight, Seconds seen) {
    if (!RewardPopup::init("events/taken_row.csb", std::move(won))) return false;
    comeFrom(from, flight);
    tell(flight + seen, [this] { fly(); });
    return true;
}

void LayerQuestTraveling::comeFrom(Point from, Seconds flight) {
    constexpr float small = 0.39f, sizes[] = {1.6f, 1.3f, 1.1f}; // the fewer they are, the larger they stand there
    const float size = sizes[std::min(goods.size(), std::size(sizes)) - 1];
    const auto holder = find(panel, res::holder);
    for (size_t i = 0; i < goods.size(); i++) {
        const auto place = layout::load("shared/reward.csb");
        holder->add(place);
        tiles.push_back(find(place, "tile"));
        setReward(tiles[i], goods[i]);
        place->setScale(small);
        place->run(call([=, this, place = place.get(), i = int(i)] {
            place->setPosition(place->positionFor(from));
            const Point ends = place->positionFor(getRewardEntity(int(goods.size()), i));
            place->run(
                together({ease(Ease::cubicOut, moveTo(flight, ends)), ease(Ease::backOut, scaleTo(flight, size))}));
        }));
    }
}

Point LayerQuestTraveling::getRewardEntity(int count, int i) {
    const float apart = count == 2 ? 200 : 150, height = 410;
    const float middle = 640 + float(layoutShift());
    return {middle + (float(i) - float(count - 1) / 2) * apart, height};
}
