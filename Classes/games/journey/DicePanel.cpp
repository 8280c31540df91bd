#include "games/journey/DicePanel.h"

#include <algorithm>
#include <utility>

#include "Young/Sound.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Widgets.h"
#include "events/EventLayer.h"
#include "events/board/BoardPlaces.h"
#include "events/board/DiceBoard.h"
#include "games/journey/Journey.h"
#include "made/names/board.h"
#include "made/names/journey.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/asia_journey.h"
#include "shell/Find.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;
namespace words = txt::asia_journey;

namespace {

constexpr DieLook usual{.faces = 8, .pictures = "dice/blue_", .body = Colour::hex(0x2a7fe0), .tilt = 90, .flies = 0.6f};
constexpr DieLook twice{
    .faces = 8, .pictures = "dice/topaz_", .body = Colour::hex(0xf59a1e), .tilt = 90, .flies = 0.6f};

} // namespace

void DicePanel::bind(const NodePtr& itsBoard) {
    constexpr float size = 92;
    board = itsBoard;
    super = journey::superDice() > 0;
    die = create<Die>(super ? twice : usual, size);
    die->show(journey::face() + 1);
    find(board, res::plaza)->add(die);
}

void DicePanel::dress() {
    if (super == (journey::superDice() > 0)) return;
    super = !super;
    die->wear(super ? twice : usual);
}

void DicePanel::update(bool throws, bool telling) {
    showDiceButtons(board, longJourney, throws, telling);
    if (telling) return;
    dress();
    die->show(journey::face() + 1); // perhaps thrown at a building
}

void DicePanel::roll(std::function<void()> lies) {
    playSoundHelp("quillmoor_mat_cake");
    nod(*find(board, res::roll_button, res::price));
    die->roll(journey::face() + 1, {-70, -60}, {0, 0}, std::move(lies));
}

Point DicePanel::place() const {
    return die->worldPosition();
}

void DicePanel::showTask(bool telling) {
    constexpr Colour tooLate = Colour::hex(0xff9a8f);
    constexpr Seconds rests = 61; // before it says the same again
    const int done = journey::taskDone(), needs = journey::taskNeeds();
    const bool finished = done == needs, late = !finished && !journey::taskLeft();
    const auto button = find(board, res::task_button);
    const auto tally = find<Text>(button, res::plate, "Text");
    find(button, res::tick)->setVisible(finished);
    tally->setTextColour(late ? tooLate : white);
    setTextFloor(tally, outOf(done, needs));

    const Words news = finished ? words::task_done : late ? words::time_is_up : Words{};
    const double now = Stage::get().time();
    if (telling || (std::exchange(taskNews, news) == news && now < tellsAgain) || !news) return;
    tellsAgain = now + double(rests);
    const auto tip = find(button, res::tip);
    setTextFloor(find<Text>(tip, "Text"), news, 2);
    popBubble(tip);
}

Seconds sendSparks(Node& over, Point from, Point to, int count, const std::function<void(int)>& each) {
    constexpr Seconds flies = 0.7667f, longest = 0.2f, all = 1.2f;
    constexpr float high = 110;
    constexpr int inFront = 20;
    const Seconds apart = std::min(longest, all / float(count));
    for (int i = 0; i < count; i++) {
        const auto spark = create<Sprite>("journey/spark.png");
        spark->setPosition(from);
        spark->setScale(0.5f);
        spark->setVisible(false);
        over.add(spark, inFront);
        spark->run(
            sequence({wait(float(i) * apart), call([] { playSoundHelp("quillmoor_lin_short"); }), show(),
                      together({jumpTo(flies, to, high), scaleTo(flies, 1.1f), rotateBy(flies, 180)}), call([each, i] {
                          playSoundHelp("quillmoor_com_festival");
                          each(i);
                      }),
                      removeSelf()}));
    }
    return apart * float(count - 1) + flies;
}

void showRaised(const NodePtr& drawn, int building, int raised) {
    constexpr int heights[] = {198, 270, 198, 218, 314, 266, 320, 330}; // of their pictures, from the ground on
    constexpr float below = 20;
    const auto window = find<Panel>(drawn, res::holder, res::raised);
    const float part = float(raised) / float(journey::needs(building));
    window->setSize({window->size().width, raised ? below + part * float(heights[building]) : 0});
}
