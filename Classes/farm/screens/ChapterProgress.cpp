#include "farm/screens/ChapterProgress.h"

#include "engine/layout/Figure.h"
#include "engine/ui/Widgets.h"
#include "farm/map/FarmLand.h"
#include "farm/screens/FarmIcons.h"
#include "farm/screens/FarmRoom.h"
#include "farm/screens/NotEnough.h"
#include "made/names/events.h"
#include "made/names/farm.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

bool RawLayerTheatreInformation::fill(const std::string& layout, int done, int all) {
    if (!Popup::init(layout, {.dim = 220})) return false;
    setTextFloor(text(res::title_board, "Text"), txt::farm::meadow_farm + FarmProgress::shownChapter());
    const auto track = find(panel, res::fill);
    setTextFloor(find<Text>(track, "Text"), outOf(done, all));
    find<LoadingBar>(track, res::bar)->setPercent(float(done) * 100 / float(all));
    return true;
}

bool RawLayerTheatreInformation::init() {
    const auto [done, all] = FarmProgress::areaProgress();
    if (!fill("review/inhe_authentication.csb", done, all)) return false;
    showNextPlace();
    showNextReward(all);
    onPress(res::action_button, nullptr, [this] { build(); });
    return true;
}

bool RawLayerTheatreInformation::init(std::function<void()> chest) {
    constexpr Seconds ticked = 2 / 3.f, seen = 1.2f;
    const int all = FarmProgress::areaProgress().all;
    if (!fill(PartName(res::half_done), all, all)) return false;
    const int chapter = FarmProgress::shownChapter();
    image("hero")->setPicture(ChapterLand::painting(chapter, FarmProgress::completed(chapter)));
    const auto done = find(panel, res::fill, res::tick);
    done->run(sequence({wait(ticked), show(), scaleTo(0, 0.3f), ease(Ease::backOut, scaleTo(0.3f, 1.6f))}));
    tell(seen, [this, chest = std::move(chest)] { close(chest); });
    return true;
}

void RawLayerTheatreInformation::showNextPlace() {
    const int chapter = FarmProgress::index(), next = FarmProgress::getFarmKeepCurrentArchitectureChapterIndex();
    const auto place = find(panel, res::next_place);
    setTextFloor(find<Text>(place, "Text"), txt::farm::next_place);
    setTextFloor(text(res::action_button, "Text"), txt::farm::build);
    setAmount(find(panel, res::action_button, res::price), FarmProgress::getBuildPlaceStar());
    if (next < FarmProgress::current().size())
        find(place, res::holder)->add(ChapterLand::icon(chapter, next, {200, 160}));
    const bool here = FarmProgress::m_index == chapter; // elsewhere nobody would see it rise
    find(panel, res::action_button)->setVisible(here && !FarmProgress::completed(chapter));
}

/// It stands over its place on the bar.
void RawLayerTheatreInformation::showNextReward(int all) {
    const farm::Checkpoint& next = FarmProgress::nextCheckpoint();
    std::vector<Item> rewards(next.rewards.begin(), next.rewards.end());
    std::erase_if(rewards, [](const Item& reward) { return !reward.count; });
    const auto marker = find(panel, res::marker);
    addRewards(find(marker, res::holder), rewards, 3);
    const int places = next.built > all ? next.built - all : next.built;
    const auto track = find(panel, res::fill), point = find(marker, res::tip);
    const float across = (float(places) / float(all) - 0.5f) * (track->size().width - 40);
    point->setPosition(point->position() + Point{across, 0});
}

void RawLayerTheatreInformation::build() {
    if (!FarmProgress::canBuild())
        return void(openPopup<GenericLayerNotFifthStars>(*parent(), 0, "FarmLayerNotEnoughStars"));
    if (const auto map = farmMapOf(*parent())) map->setMapAfricaInventionIndex(-1);
    FarmProgress::build();
    playSoundHelp(sounds::click);
    close();
}

// ---- The chest

bool ComputationalLayerChestFestivalBox::init(std::function<void()> opened) {
    constexpr Seconds lands = 0.8f, opens = 1.1f, seen = 0.75f;
    if (!Popup::init(res::chest_box)) return false;
    const auto chest = find<Figure>(panel, res::reward_chest);
    chest->play("lands", false);
    chest->queue("opens", false);
    after(lands, [] { playSoundHelp("quillmoor_can_grandma"); });
    after(opens, [] { playSoundHelp(sounds::rewards); });
    tell(opens + seen, [this, opened = std::move(opened)] {
        playSoundHelp(sounds::itemsFly);
        close(opened);
    });
    return true;
}
