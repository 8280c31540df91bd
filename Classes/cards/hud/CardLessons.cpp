#include "cards/hud/CardLessons.h"

#include <set>

#include "made/texts/guides.h"
#include "shell/Popup.h"

using namespace engine;

namespace {

enum class About { card, cardAndWaste, bothCards, undoButton, streakBar };
enum class Touch { plays, undoes, closes };
constexpr bool pulses = true;
constexpr int anyLevel = 0;

constexpr GuideStep card(Words text, int lines, float textY, bool pulsing = false) {
    return {.text = text, .lines = lines, .textY = textY, .hand = {0, 116}, .reach = {115, 170}, .pulses = pulsing};
}

// A lesson comes once for ever when it has a key, else once each time the game is started.
constexpr struct CardLesson {
    Lesson lesson;
    int level;
    GuideStep step;
    Touch touch = Touch::plays;
    About about = About::card;
    const char* key = nullptr;
} lessons[] = {
    {Lesson::firstMove, 1, card(txt::guide_match, 2, 529, pulses), Touch::plays, About::cardAndWaste},
    {Lesson::draw, 2, card(txt::guide_draw, 2, 360)},
    {Lesson::streakBar,
     3,
     {.text = txt::guide_streak, .turn = 180, .hand = {0, -80}, .reach = anywhere},
     Touch::closes,
     About::streakBar,
     "streak_guide"},
    {Lesson::missedMove,
     anyLevel,
     {.text = txt::guide_undo, .hand = {0, 100}, .reach = {130, 130}},
     Touch::undoes,
     About::undoButton,
     "miss_guide"},
    {Lesson::locked, 23, card(txt::guide_wheat, 2, 550)},
    {Lesson::bomb, 41, card(txt::guide_bomb, 3, 550)},
    {Lesson::coins, 61, card(txt::guide_coins, 2, 200)},
    {Lesson::mole, 81, card(txt::guide_mole, 2, 550, pulses), Touch::closes},
    {Lesson::moleCatcher, 81, card(txt::guide_mole_catcher, 2, 550, pulses)},
    {Lesson::medusa, 501, card(txt::guide_medusa, 2, 500, pulses), Touch::plays, About::bothCards, "medusa_guide"},
    {Lesson::stone, 501, card(txt::guide_stone, 2, 550, pulses)},
    {Lesson::magnet, 601, card(txt::guide_magnet, 2, 520)},
};

bool isDue(const CardLesson& lesson, int level) {
    static std::set<Lesson> taught; // since the game was started
    if (lesson.level != anyLevel && lesson.level != level) return false;
    if (lesson.lesson == Lesson::firstMove) return true; // whoever begins again may need it again
    // Stones come from medusas, which are explained first.
    if (lesson.lesson == Lesson::stone && storedUnder("medusa_guide").get() == 0) return false;
    return lesson.key ? takeTurn(storedUnder(lesson.key), 0) : taught.insert(lesson.lesson).second;
}

std::function<void()> whatTouchDoes(Touch touch, LayerCardTable& table, int card) {
    switch (touch) {
        case Touch::plays:
            return [&table, card] {
                table.whenReady([](const CardTable& rules) { return !rules.isForbid(); },
                                [&table, card] { table.TelegraphTaped(card); });
            };
        case Touch::undoes:
            return [&table] { table.undo(); };
        case Touch::closes:
            break;
    }
    return [] {};
}

LayerGuide::Nodes nodesOf(About about, const Happening& h, LayerCardTable& table, const LayerLevelHud& hud) {
    const auto node = [&table](int card) { return table.card(card).shared_from_this(); };
    switch (about) {
        case About::undoButton:
            hud.undoItem->show();
            return {hud.undoItem->root, node(h.card)};
        case About::streakBar:
            return {hud.streakBar->root};
        case About::cardAndWaste:
            return {node(h.card), node(table.rules().wasteCards().back())};
        case About::bothCards:
            return {node(h.card), node(h.other)};
        case About::card:
            break;
    }
    return {node(h.card)};
}

} // namespace

void teachCards(LayerCardTable& table, const LayerLevelHud& hud, LayerGuide& guide) {
    const auto teach = [&](const Happening& h) {
        for (const CardLesson& lesson : lessons) {
            if (int(lesson.lesson) != h.number || !isDue(lesson, table.rules().levelNumber())) continue;
            guide.showGrantGuide(lesson.step, nodesOf(lesson.about, h, table, hud),
                                 whatTouchDoes(lesson.touch, table, h.card));
        }
    };
    table.tell(guide.shared_from_this(), [&, teach](const Happening& h) {
        constexpr const char* waits = "lesson";
        const auto over = [&] { return table.rules().outcome() != Outcome::playing; };
        if (h.what == What::starts || over()) {
            guide.HometownSnowmanRiderWorkplaceGuide();
            guide.stopTick(waits);
        }
        if (h.what != What::lesson || over()) return;
        if (!Popup::hides(table)) return teach(h);
        guide.everyFrame( // the player looks at something else just now
            [&, teach, h, over](Seconds) {
                if (!over() && Popup::hides(table)) return;
                guide.stopTick(waits);
                if (!over()) teach(h);
            },
            waits);
    });
}
