#include "merge/screens/MergeTownScreen.h"

#include "engine/layout/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widgets.h"
#include "made/names/events.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "merge/rules/MergeBoard.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergePass.h"
#include "merge/rules/Orders.h"
#include "merge/rules/Planes.h"
#include "merge/screens/BuildPopups.h"
#include "merge/screens/BuildSign.h"
#include "merge/screens/ItemInfoPopup.h"
#include "merge/screens/MergeOrdersScreen.h"
#include "merge/screens/MergePassScreen.h"
#include "merge/screens/PlanesPopup.h"
#include "merge/screens/QuarterList.h"
#include "merge/screens/TownMap.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
using namespace merge;

namespace {

constexpr Seconds travels = 1.2f;

/// A complete quarter has brought a chest of things that give others.
class LayerItemPinkChestCent : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> then) {
        if (!Popup::init(res::merge_builders)) return false;
        title(txt::merge::rewards);
        setTextFloor(text(res::message), txt::merge::pink_chest);
        label(res::action_button, txt::merge::take);
        onPress(res::action_button, sounds::confirm, [this, then = std::move(then)] { close(then); });
        return true;
    }
};

} // namespace

void MergeBuildTrackV2::open(Node& over) {
    openPopup<MergeBuildTrackV2>(over, 0, "LayerMergeTown");
}

bool MergeBuildTrackV2::init() {
    if (!MergeRoom::init(res::merge_town, nameOfPicture(map::phase()))) return false;
    const auto window = find<ScrollView>(panel, res::scroll);
    window->setSize({float(designWidth), window->size().height});
    town = create<TownMap>(window);
    add(town);
    sign = create<PlayerMergeWelcomeHammer>();
    list = create<BakeDestructorItemList>(find(panel, "list", "column"));
    add(list);
    const auto explain = [this](MergeItemData item) { ItemInfoPopup::open(*parent(), item); };
    list->onItem = sign->onItem = explain;
    sign->onBuild = [this](int phase, int piece) { build(phase, piece); };
    town->onSite = [this](int phase, int piece) { touch(phase, piece); };
    town->onPlanes = [this](int phase, int piece) { takePlanes(phase, piece); };
    town->onMoved = [this] { showQuarter(); };
    bindDoors();
    showQuarter();
    for (const char* event : {changed, map::changed, planes::changed, pass::changed})
        on(event, [this] { updateHealthily(); });
    everySecond([this] { setTimeLeft(find(panel, res::countdown), MergeConfig::secondsLeft()); });
    return true;
}

void MergeBuildTrackV2::bindDoors() {
    setTextFloor(text("planes_button", "Text"), txt::merge::rewards);
    setTextFloor(text("pass_button", "Text"), txt::merge::pass);
    setTextFloor(text("orders_button", "Text"), txt::merge::orders);
    onPress(button("planes_button"), [this] { openPopup<LayerMonkeyPlaneBoy>(*parent(), 1, "LayerMergePlanes"); });
    onPress(button("pass_button"), [this] { LayerMergePass::open(*parent()); });
    onPress(button("orders_button"), [this] { MergeOrders::open(*parent()); });
    onPress(res::help_button, [this] { openBuildHelp(*parent()); });
    onPress(button("pictures_button"), [this] { MutexMergeLoopView::open(*parent(), [this](int i) { look(i); }); });
    onPress(button("toggle_button"), [] { planes::show(!planes::shown()); });
    for (const auto& [name, by] : {std::pair{"nearer_button", 1}, {"farther_button", -1}})
        onPress(button(name), [this, by] {
            sign->hide();
            town->zoom(by);
            updateHealthily();
        });
}

void MergeBuildTrackV2::look(int phase) {
    sign->hide();
    town->look(phase, travels);
}

/// The head speaks of the quarter in the middle.
void MergeBuildTrackV2::showQuarter() {
    if (town->inMiddle() == shown) return;
    shown = town->inMiddle();
    title(nameOfPicture(shown));
    updateHealthily();
}

void MergeBuildTrackV2::updateHealthily() {
    town->refresh();
    list->show(shown);
    const int count = map::size(shown), built = map::built(shown);
    find<LoadingBar>(panel, res::track, res::bar)->setPercent(100.f * float(built) / float(count));
    setTextFloor(text(res::tally), outOf(built, count));
    setAmount(find(panel, res::prize), map::reward(shown));
    find(panel, "done")->setVisible(built == count);
    const auto badge = [this](const char* door, int waits) { setWaiting(find(button(door), res::icon_badge), waits); };
    badge("planes_button", planes::canTakeReward());
    badge("pass_button", pass::waiting());
    badge("orders_button", townOrders.hasReady());
    button("toggle_button")->setOpacity(planes::shown() ? 255 : 120);
    button("nearer_button")->setUsable(town->canZoom(1));
    button("farther_button")->setUsable(town->canZoom(-1));
}

/// Another touch puts the sign away.
void MergeBuildTrackV2::touch(int phase, int piece) {
    playSoundHelp(sounds::click);
    if (sign->isAt(phase, piece)) return sign->hide();
    town->show(sign, phase, piece);
    sign->show(phase, piece);
}

void MergeBuildTrackV2::build(int phase, int piece) {
    constexpr Seconds looks = 1.1f;
    const map::Built done = map::build(phase, piece);
    if (!done.done) return;
    sign->hide();
    const Seconds stands = town->build(phase, piece);
    after(stands, [this, site = town->piece(phase, piece)] {
        fly("merge/hammer.png", site, button("pass_button"), map::drops);
    });
    if (!done.coins) return;
    tell(stands + looks, [this, done, held = holdBack({item::coins, done.coins})] {
        const auto next = [this, chest = done.chest] {
            if (!chest) return moveOn();
            openPopup<LayerItemPinkChestCent>(*parent(), 1, "LayerMergePinkChestReward",
                                              whileHere([this] { moveOn(); }));
        };
        ProcessMergeBuildRubbish::open(*parent(), done.coins, whileHere(next));
    });
}

/// The next quarter comes out of its clouds.
void MergeBuildTrackV2::moveOn() {
    look(map::phase());
    after(travels, [this] {
        town->open(map::phase());
        updateHealthily();
    });
}

// ---- Planes

void MergeBuildTrackV2::takePlanes(int phase, int piece) {
    const int got = planes::take(phase, piece);
    if (!got) return;
    playSoundHelp(sounds::confirm);
    fly("merge/plane.png", town->piece(phase, piece), button("planes_button"), got);
}

/// It is the player's already.
void MergeBuildTrackV2::fly(const char* picture, const NodePtr& from, const NodePtr& to, int count) {
    constexpr Seconds flies = 0.8f, stays = 0.7f;
    const Point begins = ownPoint(from->worldPosition()), ends = ownPoint(to->worldPosition());
    const Point top{(begins.x + ends.x) / 2, std::max(begins.y, ends.y) + 200};
    const auto flying = create<Sprite>(picture);
    flying->setPosition(begins);
    const auto words = layout::load("merge/gain.csb");
    setTextFloor(find<Text>(words, "Text"), "+" + std::to_string(count));
    words->setPosition(ends + Point{0, 84});
    words->setVisible(false);
    add(words, 1);
    flying->run(
        sequence({ease(Ease::sineIn, together({bezierTo(flies, top, top, ends), scaleTo(flies, 0.6f)})), call([words] {
                      playSoundHelp("quillmoor_son_purpose");
                      words->setVisible(true);
                      words->run(sequence({moveBy(stays, {0, 30}), removeSelf()}));
                  }),
                  removeSelf()}));
    add(flying, 1);
}
