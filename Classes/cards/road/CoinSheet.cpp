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

std::array<Line, 2> linesOf(const CoinSheet& sheet) {
    return {{{res::streak_title, txt::streak_coins, sheet.streak}, {res::level_title, txt::level_reward, sheet.level}}};
}

} // namespace

void CoinSheet::show(const NodePtr& board) const {
    const auto group = find(board, res::group);
    for (const auto& [name, words, coins] : linesOf(*this)) {
        setTextFloor(find<Text>(group, name, res::label), words);
        setTextFloor(find<Text>(group, name, res::amount), TextTable::getWindowsString(coins));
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
