// What the merge board teaches, each thing when the player first meets it.
#include "events/HelpPage.h"
#include "guide/Guide.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "made/texts/guides.h"
#include "made/texts/merge_board.h"
#include "merge/Merge.h"
#include "merge/rules/BuildTrack.h"
#include "merge/screens/MergeBoardLayer.h"
#include "merge/screens/MergeOrdersScreen.h"
#include "merge/screens/MergeScreen.h"

using namespace engine;
using namespace merge;

namespace {

constexpr int firstTwins[] = {16, 17};

/// What lies nearest to the storage.
int besideCrate() {
    for (int row = rows - 1; row > 0; row--)
        for (int cell = row * columns; cell < (row + 1) * columns; cell++)
            if (at(cell) && !at(cell).bursts) return cell;
    return 0;
}

constexpr GuideStep itsIcon{.text = txt::guide_merge_icon, .hand = {0, 90}};
constexpr GuideStep firstMerge{.text = txt::guide_merge_drag, .hand = {0, 64}, .drags = true, .playsOn = true};
/// The hand leaves its price free, above the button.
constexpr GuideStep itsBubble{
    .text = txt::guide_merge_bubble, .lines = 3, .textY = 520, .turn = -90, .hand = {-130, 0}, .reach = anywhere};
constexpr GuideStep itsOrders{.text = txt::guide_merge_order_icon, .lines = 1, .textY = 480, .hand = {0, 100}};
constexpr GuideStep itsBuilding{
    .text = txt::guide_merge_build_icon, .lines = 1, .textY = 480, .turn = -90, .hand = {-170, 0}};
constexpr GuideStep itsStorage{.text = txt::guide_merge_full, .textY = 150, .turn = 90, .hand = {160, 0}};
constexpr GuideStep itsUse{
    .text = txt::guide_merge_storage, .textY = 620, .hand = {0, 64}, .dim = 100, .drags = true, .playsOn = true};
constexpr GuideStep backAgain{.text = txt::merge::guide_welcome_back, .textY = 540, .hand = {0, 90}, .reach = anywhere};
constexpr HelpPage helpPage{
    res::merge_help, {txt::merge_help_tickets, txt::merge_help_chests, txt::merge_help_build}, sounds::window};

} // namespace

GuideProgress MergeEventLayer::lesson() {
    return storedUnder("merge_guide");
}

void MergeEventLayer::help() {
    openHelp(*parent(), helpPage);
}

bool MergeEventLayer::teachIcon(const NodePtr& icon) {
    return mergeBoard.running() && LayerGuide::instance->tryShow(lesson(), 0, itsIcon, {icon});
}

/// A chest finds no room: things can wait in the crate.
void MergeEventLayer::teachStorage() {
    const auto guide = LayerGuide::instance;
    const auto crateButton = button("storage_button");
    const auto next = [=, this] {
        guide->showGrantGuide(itsUse, {crateButton, board->cell(besideCrate())});
        untilChange();
    };
    if (guide && crateButton->shown())
        guide->tryShow(storedUnder("merge_storage_guide"), 0, itsStorage, {crateButton}, next);
}

void MergeEventLayer::welcomeBack(std::function<void()> then) {
    if (!isInFront()) return then(); // the player has gone on into a room
    if (LayerGuide::instance)
        LayerGuide::instance->showGrantGuide(backAgain, {find(panel, "place", "corner_button")}, std::move(then));
}

/// It is selected as soon as it is there. The lesson only says so: thousands of coins are spent by who wants to.
void MergeEventLayer::teachBubble() {
    const auto guide = LayerGuide::instance;
    const auto way = find(panel, "place", "bar", res::action_button);
    if (guide && !guide->visible() && at(board->selected()).bursts && way->shown())
        guide->tryShow(storedUnder("merge_buy_item_guide"), 0, itsBubble, {way}, [] {});
}

/// Rooms that have just opened, one after the other.
void MergeEventLayer::teachRooms() {
    const auto guide = LayerGuide::instance;
    const auto ordersDoor = button("orders_button");
    const bool shown = !MergeOrders::list().all().empty() &&
                       guide->tryShow(storedUnder("merge_order_guide"), 0, itsOrders, {ordersDoor});
    if (!shown && !track::ready().empty() && !find(panel, "can_build")->visible())
        guide->tryShow(storedUnder("merge_build_guide"), 0, itsBuilding, {button(res::build_button)});
}

void MergeEventLayer::teach() {
    const auto guide = LayerGuide::instance;
    const auto [one, other] = firstTwins;
    if (!guide || guide->visible() || !isInFront()) return;
    if (lesson().get() > 2) return teachRooms();
    if (takeTurn(lesson(), 1)) return help();
    if (fit(one, other) != Fit::merges) return lesson().set(3);
    if (guide->tryShow(lesson(), 2, firstMerge, {board->cell(one), board->cell(other)})) untilChange();
}

/// Whoever has done something on the board needs no hand; lessons that come later are none of its business.
void MergeEventLayer::untilChange() {
    const auto ear = create<Node>();
    ear->on(changed, [ear = ear.get()] {
        LayerGuide::instance->HometownSnowmanRiderWorkplaceGuide();
        ear->remove();
    });
    add(ear);
}
