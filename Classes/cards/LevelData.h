// A level as its file tells it. It is a value: a screen keeps the level it shows while the next one is already read.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "cards/CardData.h"

struct cJSON;

class LevelData {
public:
    static constexpr int last = 4600;
    /// The level that the player has reached, 1 to the last.
    static int level();
    /// The one that was won last, the last one again and again; 0 before that.
    static int won();
    static void setTwostory(int level);

    /// Reads level n. Nothing, with a line in the log, where its file is missing or damaged.
    static std::optional<LevelData> readLevelSubset(int n);
    /// The same from text; `name` is what the log calls it.
    static std::optional<LevelData> parse(const std::string& json, const std::string& name);
    static CardData readCardData(const cJSON* record);
    /// Which of the two families of files a level belongs to: 1 up to level 500, then 0.
    static int dataType(int n);
    static std::string fileName(int n);

    std::vector<CardData> cards;                         // the first table
    std::vector<std::vector<CardData>> extraTablesCards; // those that follow it
    int bottomNum = 0;                                   // cards in the stock
    int bottomCardRewardCoins = 10;                      // for each stock card left at the end
    int wildCost = 0;                                    // the joker button
    std::vector<int> continuousRewardCoins;              // for the first, second ... card of a combo
    std::vector<int> continuousRewardScores, bottomCardRewardScores, starScores;
    std::vector<int> bottomCardCost, cancelCost; // five more cards, an undo: the first, second ... time
    std::vector<int> boosterCost, boosterType;   // of the boosters before a level
    int firstCardNum = -1;                       // this and the rest only describe the level
    int cardSendInterval = 0, cardFlyInterval = 0, passRate = 0, sendCardPosY = 0;

    /// Table 0 is the first; one that the level doesn't have reads as the first.
    const std::vector<CardData>& table(int t) const;
    const CardData& tableCard(int t, int i) const { return table(t)[i]; }
    int tableCardCount(int t) const { return int(table(t).size()); }
    int DecideCount() const { return 1 + int(extraTablesCards.size()); }

    int DisplayAdd5Cost(int k) const;
    int getLifeboatCost(int k) const;
};
