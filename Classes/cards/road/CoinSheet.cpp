#include "cards/road/CoinSheet.h"

#include <array>

#include "made/names/parts.h"
#include "made/names/road.h"
#include "made/names/shell.h"
#include "made/texts/level.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

struct Line {
    PartName name;
    Words words;
    int coins;
};

std::array<Line, 3> linesOf(const CoinSheet& sheet) {
    return {{{res::streak_title, txt::streak_coins, sheet.streak},
             {res::level_title, txt::level_reward, sheet.level},
             {"stock", txt::cards_left, sheet.stock}}};
}

} // namespace

void CoinSheet::show(const NodePtr& board) const {
    constexpr float highest = 102, apart = 51;
    const auto group = find(board, res::group);
    float row = float(stock == 0) / 2; // what is there stands in the middle
    for (const auto& [name, words, coins] : linesOf(*this)) {
        const auto line = find(group, name);
        line->setVisible(coins > 0 || words != txt::cards_left);
        if (!line->visible()) continue;
        line->setPosition(line->position().x, highest - apart * row++);
        setTextFloor(find<Text>(line, res::label), words);
        setTextFloor(find<Text>(line, res::amount), TextTable::getWindowsString(coins));
    }
    setTextFloor(find<Text>(group, res::coins_title), txt::total);
    showSum(board, sum());
}

void CoinSheet::showSum(const NodePtr& board, int coins) {
    setTextFloor(find<Text>(board, res::group, res::total, "Text"),
                 (coins ? "+" : "") + TextTable::getWindowsString(coins));
}

Seconds CoinSheet::count(const NodePtr& board, Seconds begins) const {
    constexpr Seconds apart = 0.26f, comes = 0.1f, climbs = 0.24f;
    const auto group = find(board, res::group);
    Seconds at = begins;
    for (const auto& [name, words, coins] : linesOf(*this)) {
        const auto line = find(group, name);
        if (!line->visible()) continue;
        const auto climb = [amount = find<Text>(line, res::amount).get()](float now) {
            amount->setString(TextTable::getWindowsString(int(now)));
        };
        line->setOpacity(0);
        line->run(sequence({wait(at), together({fadeIn(comes), follow(climbs, 0, float(coins), climb)})}));
        at += apart;
    }
    const auto total = find(group, res::total);
    const Point full = total->scale();
    total->setScale(0);
    total->run(sequence({wait(at), ease(Ease::backOut, scaleTo(climbs, full.x, full.y))}));
    return at + climbs;
}
