#include "cards/LevelData.h"

#include <cjson/cJSON.h>

#include <algorithm>
#include <memory>

#include "Young/Random.h"
#include "cards/LevelKey.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/store/Store.h"

using namespace engine;

namespace {

constexpr int lastOfFirstFamily = 500;
// More than any level has: a damaged file fills no table with a million cards, and no sum overflows.
constexpr int mostStockCards = 200, greatest = 1'000'000;

const cJSON* entry(const cJSON* object, const char* key) {
    return cJSON_GetObjectItemCaseSensitive(object, key);
}

int number(const cJSON* item) {
    return std::clamp(item->valueint, -greatest, greatest);
}

void read(const cJSON* object, const char* key, int& value) {
    if (const cJSON* found = entry(object, key)) value = number(found);
}

void readPositive(const cJSON* object, const char* key, int& value) {
    if (const cJSON* found = entry(object, key); found && found->valueint > 0) value = number(found);
}

std::vector<int> list(const cJSON* object, const char* key) {
    std::vector<int> all;
    const cJSON* element;
    cJSON_ArrayForEach(element, entry(object, key)) all.push_back(number(element));
    return all;
}

int first(const cJSON* object, const char* key, int otherwise) {
    const auto all = list(object, key);
    return all.empty() ? otherwise : all[0];
}

std::vector<CardData> desk(const cJSON* object) {
    std::vector<CardData> all;
    const cJSON* record;
    cJSON_ArrayForEach(record, entry(object, "desk")) all.push_back(LevelData::readCardData(record));
    return all;
}

/// One more than the last level, once that is won.
int stored() {
    return std::max(Store::get().number("card_level", 1), 1);
}

// The k-th price; the last one holds from there on.
int price(const std::vector<int>& prices, int k, int otherwise) {
    return prices.empty() ? otherwise : prices[std::min(size_t(k), prices.size() - 1)];
}

} // namespace

int LevelData::level() {
    return std::min(stored(), last);
}

int LevelData::won() {
    return std::min(stored() - 1, last);
}

void LevelData::setTwostory(int level) {
    Store::get().set("card_level", level);
}

int LevelData::dataType(int n) {
    return n <= lastOfFirstFamily ? 1 : 0;
}

std::string LevelData::fileName(int n) {
    return (dataType(n) ? "composition/ai" : "coffee/ninety") + std::to_string(n) + ".data";
}

std::optional<LevelData> LevelData::readLevelSubset(int n) {
    const std::string name = fileName(n);
    auto bytes = files::read(name);
    if (!bytes) {
        log("level %d: no file %s", n, name.c_str());
        return {};
    }
    return parse(scrambled(std::move(*bytes)), name);
}

std::optional<LevelData> LevelData::parse(const std::string& json, const std::string& name) {
    const std::unique_ptr<cJSON, void (*)(cJSON*)> root(cJSON_ParseWithLength(json.data(), json.size()), cJSON_Delete);
    if (!cJSON_IsObject(root.get())) {
        log("%s: not a level", name.c_str());
        return {};
    }
    const cJSON* file = root.get();
    LevelData level;
    read(file, "bottomNum", level.bottomNum);
    level.bottomNum = std::clamp(level.bottomNum, 0, mostStockCards);
    level.bottomCardRewardCoins = first(file, "bottomCardRewardCoins", 10);
    level.continuousRewardScores = list(file, "continuousRewardScores");
    level.bottomCardCost = list(file, "bottomCardCost");
    read(file, "cardSendInterval", level.cardSendInterval);
    read(file, "cardFlyInterval", level.cardFlyInterval);
    level.cancelCost = list(file, "cancelCost");
    level.boosterCost = list(file, "boosterCost");
    level.continuousRewardCoins = list(file, "continuousRewardCoins");
    read(file, "passRate", level.passRate);
    read(file, "sendCardPosY", level.sendCardPosY);
    level.bottomCardRewardScores = list(file, "bottomCardRewardScores");
    level.wildCost = first(file, "wildCost", 0);
    level.boosterType = list(file, "boosterType");
    level.starScores = list(file, "starScores");
    const cJSON* spare;
    cJSON_ArrayForEach(spare, entry(entry(file, "spare"), "desks")) level.extraTablesCards.push_back(desk(spare));
    level.firstCardNum = first(file, "cardControl", -1);
    level.cards = desk(file);
    return level;
}

CardData LevelData::readCardData(const cJSON* record) {
    CardData card;
    read(record, "id", card.id);
    if (const cJSON* special = entry(record, "special")) {
        read(special, "num", card.num);
        if (entry(special, "num") && card.num == -1) card.num = wild;
        for (const char* face : {"inversedUp", "inversedDown"})
            if (const cJSON* found = entry(special, face)) card.inversed.push_back(number(found));
    }
    card.t = -1;
    read(record, "t", card.t);
    card.anySuit = card.t < 0;
    if (card.anySuit) card.t = chance::below(4);
    int x = 0, y = 0;
    read(record, "x", x);
    read(record, "y", y);
    card.x = float(x);
    card.y = float(y);
    read(record, "r", card.r);
    read(record, "z", card.z);
    read(record, "i", card.i);
    // The oldest four keep whatever a file says. Of the others only what is above 0 counts.
    constexpr int CardData::*oldest[] = {&CardData::l, &CardData::b, &CardData::s, &CardData::g};
    for (const CardField& field : cardFields) {
        if (!field.inFiles) continue;
        const bool asItIs = std::ranges::find(oldest, field.value) != std::end(oldest);
        asItIs ? read(record, field.name, card.*field.value) : readPositive(record, field.name, card.*field.value);
    }
    card.o = list(record, "o");
    return card;
}

const std::vector<CardData>& LevelData::table(int t) const {
    return t >= 1 && t < DecideCount() ? extraTablesCards[t - 1] : cards;
}

int LevelData::DisplayAdd5Cost(int k) const {
    return price(bottomCardCost, k, 1000);
}

int LevelData::getLifeboatCost(int k) const {
    return price(cancelCost, k, 100);
}
