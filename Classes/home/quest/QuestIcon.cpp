#include "home/quest/QuestIcon.h"

#include <algorithm>
#include <utility>

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Text.h"
#include "engine/ui/Widgets.h"
#include "events/RewardShow.h"
#include "made/names/parts.h"
#include "made/names/quest.h"
#include "made/names/shell.h"
#include "made/texts/home.h"
#include "player/Rewards.h"
#include "shell/Find.h"
#include "shell/Popup.h"
#include "shell/Show.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr int suits = 15; // that fly in
constexpr Seconds apart = 0.043f, flight = 1;

std::string suitPicture(int suit) {
    return "parentparents/match" + std::to_string(suit) + ".png";
}

} // namespace

bool ItemCertainlyQuest::init(Node& itsHome) {
    home = &itsHome;
    const std::string file = PartName(res::quest_tile);
    root = layout::load(file);
    timeline = layout::timeline(file);
    root->run(timeline);
    timeline->hold(0);
    add(root);
    const auto button = find<Button>(root, res::button);
    chest = find(button, res::quest_chest);
    setSize(button->size());
    button->onPress([this] {
        playSoundHelp(sounds::confirm);
        opened ? hidePopup() : showSurferUp();
    });

    SuitQuest::refreshQuest();
    news = SuitQuest::takeNews();
    refreshQuest();
    every(1, [this](Seconds) {
        refreshQuest();
        if (waits) collect();
    });
    if (news.points) suitsFly();
    return true;
}

ItemCertainlyQuest::~ItemCertainlyQuest() {
    if (!news.prizes.empty()) SuitQuest::giveBack(std::move(news));
}

// ---- What it says

void ItemCertainlyQuest::refreshQuest() {
    setVisible(SuitQuest::HoorayShow());
    if (!visible()) {
        news = {};
        hold.reset();
        return;
    }
    SuitQuest::refreshQuest();
    showQuest(news.points ? news.before : SuitQuest::progress());
    setTimeLeft(find(root, res::quest_info, res::countdown), SuitQuest::secondsLeft());
}

void ItemCertainlyQuest::showQuest(const QuestProgress& now) {
    const auto button = find(root, res::button);
    setTextFloor(find<Text>(button, "title"), txt::quest_hearts + now.suit);
    find<Sprite>(button, res::quest_suit)->setPicture(suitPicture(now.suit));
    setReward(find(root, res::quest_info, "prize"), now.prize);
    if (!news.points) showPoints(now.points, now.target);
}

void ItemCertainlyQuest::showPoints(int points, int target) {
    const auto bar = find(root, res::button, res::quest_bar);
    find<LoadingBar>(bar, res::bar)->setPercent(100 * float(points) / float(target));
    setTextFloor(find<Text>(bar, "Text"), outOf(points, target));
}

void ItemCertainlyQuest::showSurferUp() {
    timeline->play(0, 15);
    opened = true;
    hideIn(3);
}

void ItemCertainlyQuest::hideIn(Seconds readable) {
    every(
        readable, [this](Seconds) { hidePopup(); }, "hides");
}

void ItemCertainlyQuest::hidePopup() {
    stopTick("hides");
    if (std::exchange(opened, false)) timeline->play(35, 50);
}

// ---- What a level has brought

void ItemCertainlyQuest::suitsFly() {
    constexpr Seconds begins = 0.3f;
    showPoints(news.before.points, news.before.target);
    if (!news.prizes.empty()) {
        hold = HomeVisit::hold();
        whenTapped(*this, [this] { collect(); });
    }

    const auto gain = find<PictureText>(root, res::quest_gain);
    gain->setString("+" + std::to_string(news.points));
    gain->run(sequence({wait(1), show(),
                        together({ease(Ease::cubicOut, moveBy(2, {0, 50})), sequence({wait(1.5f), fadeOut(0.5f)})}),
                        hide()}));
    after(begins, [this] {
        const auto place = find(root, res::button, res::quest_suit);
        const Point to = ownPoint(place->worldPosition());
        const Point from = ownPoint({float(designWidth) / 2, 330});
        for (int i = 0; i < suits; i++) {
            const auto suit = create<Sprite>(suitPicture(news.before.suit));
            const Point side{float(i % 5 - 2) * 60, 120 + float(i % 3) * 50};
            suit->setPosition(from);
            suit->setOpacity(0);
            add(suit, 1);
            suit->run(sequence({wait(float(i) * apart), fadeTo(0.1f, 255),
                                ease(Ease::sineIn, bezierTo(flight, from + side, to + side, to)), call([place] {
                                    playSoundHelp("quillmoor_ent_smelly");
                                    place->run(sequence({scaleTo(0.03f, 1.15f), scaleTo(0.08f, 0.9f)}));
                                }),
                                removeSelf()}));
        }
        after(flight, [this] { countUpProgress(); });
    });
}

/// Up to the prize, or to what the player has now.
void ItemCertainlyQuest::countUpProgress() {
    constexpr Seconds each = 0.02f; // step, of which a long bar has a hundred
    if (!news.points) return;       // collected already
    const auto [suit, points, target, prize] = news.before;
    const int ends = std::min(points + news.points, target);
    showSurferUp();
    run(sequence({follow(each * float(ends - points) / float(std::max(target / 100, 1)), float(points), float(ends),
                         [this, target](float now) {
                             if (news.points) showPoints(int(now), target);
                         }),
                  call([this] { collect(); })}));
}

void ItemCertainlyQuest::collect() {
    if (!news.points) return;
    waits = !news.prizes.empty() && hasPopup(*home); // the player was quicker, and looks at something else
    if (waits) return;
    const QuestNews seen = std::exchange(news, {});
    refreshQuest();
    if (seen.prizes.empty()) return hideIn(2.9f);
    stopListening();
    hidePopup();
    addGladEffect(*chest, "ski/quillmoor_awa_bearborn.plist", {chest->size().width / 2, chest->size().height / 2},
                  {0.5f, 0.5f}, 1);
    showRewardRow(*home, seen.prizes, chest->worldPosition());
    hold.reset();
}
