#include "merge/screens/MergeScreen.h"

#include <algorithm>

#include "Young/Moment.h"
#include "events/HelpPage.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "made/texts/merge_board.h"
#include "merge/Merge.h"
#include "merge/rules/Album.h"
#include "merge/rules/BuildMap.h"
#include "merge/rules/BuildTrack.h"
#include "merge/rules/MergeChests.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/Storage.h"
#include "merge/screens/AlbumScreen.h"
#include "merge/screens/ChestCounter.h"
#include "merge/screens/ItemInfoPopup.h"
#include "merge/screens/MergeBoardLayer.h"
#include "merge/screens/MergeBuildScreen.h"
#include "merge/screens/MergeOrdersScreen.h"
#include "merge/screens/MergeShopScreens.h"
#include "merge/screens/MergeTownScreen.h"
#include "merge/screens/SelectedItemBar.h"
#include "merge/screens/StorageCrate.h"
#include "merge/screens/StorageScreen.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "player/ShownLater.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
using namespace merge;

namespace {

const StoredMoment lastOpened("merge_showtime");

/// The picture that is being built, or the town's quarter: and with what it could go on.
struct Building {
    int built, pieces;
    std::vector<MergeItemData> ready;
};
Building underWay() {
    if (MergeConfig::season() == 1) return {map::built(map::phase()), map::size(map::phase()), map::ready()};
    const auto things = track::things(track::index());
    Building now{track::built(track::index()), int(things.size()), {}};
    for (const int thing : track::ready()) now.ready.push_back(things[size_t(thing)]);
    return now;
}

/// What has waited for room on the board shows itself, and goes there from where it stands.
class LayerSecretaryPlateAddWorkplace : public Popup {
public:
    using Go = std::function<void(std::vector<Point> from)>;
    using Popup::init;
    bool init(const Go& go) {
        constexpr Seconds shows = 1.67f;
        constexpr float widest = 1200;
        if (!Popup::init(res::merge_arrivals)) return false;
        setTextFloor(text("Text"), txt::merge::new_items);
        const auto row = find(panel, res::holder);
        const auto things = waiting();
        const int count = std::min(int(things.size()), freeCells());
        const float apart = std::min(180.f, widest / float(count));
        for (int i = 0; i < count; i++) {
            const auto thing = create<Sprite>(picture(things[size_t(i)]));
            thing->setPosition(apart * (float(i) - float(count - 1) / 2), 0);
            row->add(thing);
        }
        tell(shows, [this, go, row] {
            std::vector<Point> from;
            for (const auto& thing : row->children()) from.push_back(thing->worldPosition());
            close();
            go(from);
        });
        return true;
    }
};

/// A tablet has less room at the board's sides: what stands there moves into the corners, a little smaller.
void fitSides(const NodePtr& panel) {
    constexpr float smaller = 0.85f;
    const float shift = float(layoutShift());
    const Size size = panel->size();
    for (const auto& part : panel->children()) {
        const bool left = part->customText.ends_with("left"), right = part->customText.ends_with("right");
        if (!left && !right) continue;
        const Point corner{left ? -shift : size.width + shift, part->position().y < size.height / 2 ? 0 : size.height};
        part->setPosition(corner + (part->position() - corner) * smaller);
        part->setScale(part->scale().x * smaller, part->scale().y * smaller);
    }
}

} // namespace

void MergeEventLayer::open(Node& home) {
    openPopup<MergeEventLayer>(home, 0, "SceneMerge");
}

bool MergeEventLayer::HoorayShow(Node& home) {
    constexpr int enough = 5, pause = 540;
    if (!mergeBoard.running() || mergeBoard.tickets.plays() < enough || lastOpened.secondsSince() <= pause)
        return false;
    open(home);
    return true;
}

bool MergeEventLayer::init() {
    constexpr float onTablet = 0.85f;
    if (!EventLayer::init(mergeBoard, res::merge_board, {.sound = sounds::window, .place = true})) return false;
    lastOpened.isNow();
    const bool away = chests::wasAway();
    const int chests = chests::exchange();
    const auto held = shownLater(chests::changed, chests); // until they fly
    create<CoinsService>()->setRootWell(find(panel, res::coins), *this, true);
    if (isNarrow()) {
        find(panel, "place")->setScale(onTablet);
        fitSides(panel);
    }
    bindBoard();
    bindRooms();
    onPress(res::help_button, sounds::confirm, [this] { help(); });
    on(MergeConfig::begun, [this] { close(); });
    on(MergeConfig::tooFewRubies, [this] { MergeStore::open(*parent()); });

    after(0.6f, [this, chests, away, held] {
        const auto come = [this, chests, held] { chest->arrive(chests); };
        away ? welcomeBack(come) : come();
        look();
        showRooms();
        every(
            0.5f,
            [this](Seconds) {
                look();
                showRooms(); // orders also come and go by themselves, and for coins
                teach();
            },
            "lesson");
    });
    return true;
}

/// The board with its bar, the chest in its corner, and the crate beside it.
void MergeEventLayer::bindBoard() {
    const auto place = find(panel, "place");
    board = create<MergeBoardLayer>(find(place, "grid"));
    add(board);
    bar = create<SelectedItemBar>(find(place, "bar"));
    add(bar);
    board->onSelect = [this](int cell) {
        bar->selectConvex(cell);
        if (at(cell).bursts) after(0.8f, [this] { teachBubble(); });
    };
    const auto full = [this] {
        hint(getStringById(txt::merge_chest_needs_room));
        teachStorage();
    };
    const auto none = [this] { MergeCoinStore::open(*parent()); };
    chest = create<ChestCounter>(find(place, "corner_button"), *board, full, none);
    add(chest);
    crate =
        create<ItemButtonEvidence>(button("storage_button"), [this] { hint(getStringById(txt::merge_storage_full)); });
    add(crate);
    board->beside = crate.get();

    setTextFloor(text("new_things_button", "Text"), txt::merge::new_items);
    onPress(button("new_things_button"), sounds::confirm, [this] { letIn(); });
    on(changed, [this] { showWaiting(); });
    showWaiting();
}

void MergeEventLayer::bindRooms() {
    onPress(res::close_button, sounds::window, [this] { leave(); });
    setTextFloor(text("orders_button", "Text"), txt::merge_orders);
    onPress(button("orders_button"), sounds::confirm, [this] { MergeOrders::open(*parent()); });
    setTextFloor(text("album_button", "Text"), txt::merge::album);
    onPress(button("album_button"), sounds::confirm, [this] { MergeCollection::open(*parent()); });
    setTextFloor(text("storage_button", "Text"), txt::merge_storage);
    onPress(button("storage_button"), nullptr, [this] { MergeStorage::open(*parent()); });
    onPress(find<Button>(panel, "place", "bar", "info_button"), sounds::confirm,
            [this] { ItemInfoPopup::open(*parent(), at(board->selected()).item); });
    onPress(res::shop_button, sounds::confirm,
            [this] { MergeConfig::season() == 1 ? MergeStore::open(*parent()) : MergeCoinStore::open(*parent()); });
    label(res::build_button, txt::merge::build);
    setTextFloor(text("can_build", "Text"), txt::merge_can_build);
    onPress(res::build_button, nullptr, [this] {
        MergeConfig::season() == 1 ? MergeBuildTrackV2::open(*parent()) : MergeBuildTrack::open(*parent());
    });
    for (const char* event : {changed, track::changed, storage::changed, album::changed})
        on(event, [this] { showRooms(); });
    showRooms();
}

/// What waits in the rooms around the board.
void MergeEventLayer::showRooms() {
    const auto all = MergeOrders::list().all();
    const auto [built, pieces, ready] = underWay();
    setTextFloor(text(res::build_button, res::price, "Text"), outOf(built, pieces));
    setWaiting(find(button("album_button"), res::icon_badge), album::waiting());
    callToBuild(ready);
    find(button("orders_button"), res::icon_badge)->setVisible(std::ranges::any_of(all, &Order::isReady));
    button("orders_button")->setEnabled(!all.empty());
    find(button("orders_button"), "lock")->setVisible(all.empty());
}

/// Something belongs into the picture that wasn't there before.
void MergeEventLayer::callToBuild(const std::vector<MergeItemData>& ready) {
    constexpr Seconds pops = 0.2f, stays = 1.5f;
    if (!running()) return;
    const auto fresh = std::ranges::find_if(ready, [this](auto item) { return !std::ranges::count(buildable, item); });
    const MergeItemData item = fresh == ready.end() ? MergeItemData() : *fresh;
    buildable = ready;
    if (!item) return;
    const auto call = find(panel, "can_build");
    find<Sprite>(call, res::picture)->setPicture(picture(item));
    call->stopActions();
    call->setVisible(true);
    call->setScale(0);
    call->run(sequence({ease(Ease::backOut, scaleTo(pops, 1)), wait(stays), scaleTo(pops, 0), hide()}));
}

/// Whoever comes back from the orders, or from the market, sees what they have got there come to the board: after a
/// lesson, and after chests that are still on their way.
void MergeEventLayer::look() {
    const bool taught = LayerGuide::instance && LayerGuide::instance->visible();
    const bool before = std::exchange(looking, isInFront() && !taught && !ShownLater::amount(chests::changed));
    if (looking && !before && !waiting().empty() && freeCells()) letIn();
}

/// What has waited for room comes to the board.
void MergeEventLayer::letIn() {
    if (!freeCells()) return hint(getStringById(txt::merge::make_room));
    const auto go = [this](const std::vector<Point>& from) { board->arrive(merge::letIn(), from); };
    openPopup<LayerSecretaryPlateAddWorkplace>(*parent(), 1, "LayerMergePlateAddItem", whileHere(go));
}

/// For what finds no room. Once there, it stays until that has come in.
void MergeEventLayer::showWaiting() {
    const auto things = waiting();
    const int tooMany = int(things.size()) - freeCells();
    const auto way = button("new_things_button");
    way->setVisible(tooMany > 0 || (way->visible() && !things.empty()));
    if (tooMany > 0) find<Sprite>(way, res::picture)->setPicture(picture(things[size_t(tooMany - 1)]));
}
