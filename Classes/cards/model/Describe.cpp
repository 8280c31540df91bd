#include "cards/model/Describe.h"

#include "cards/model/CardTable.h"

namespace {

constexpr const char* phases[] = {"stock", "drawing", "dealing", "table", "chosen", "flying", "waste", "gone"};

constexpr struct {
    const char* name;
    int CardData::*field;
} worn[] = {
    {"l", &CardData::l},
    {"b", &CardData::b},
    {"s", &CardData::s},
    {"g", &CardData::g},
    {"fl", &CardData::fl},
    {"st", &CardData::st},
    {"stone", &CardData::medusaState},
    {"var", &CardData::var},
    {"w", &CardData::w},
    {"tu", &CardData::tu},
    {"sn", &CardData::sn},
    {"sf", &CardData::sf},
    {"ice", &CardData::iceState},
    {"ti", &CardData::ti},
    {"cl", &CardData::cl},
    {"mirror", &CardData::mirrorState},
    {"h", &CardData::h},
};

} // namespace

std::string describe(const CardTable& table, const Card& card) {
    std::string text = std::to_string(card.id) + ": type " + std::to_string(card.t) + " rank " +
                       std::to_string(card.num) + (table.cardsOn(card) ? " covered " : " free ") +
                       phases[int(card.phase)];
    for (const auto& [name, field] : worn)
        if (card.*field) text += std::string(", ") + name + " " + std::to_string(card.*field);
    return text;
}

std::string describe(const CardTable& table) {
    const auto& waste = table.wasteCards();
    std::string text = "waste " + (waste.empty() ? "empty" : describe(table, table.card(waste.back()))) + "\nstock " +
                       std::to_string(table.stockCards().size()) + "\n";
    for (const Card& card : table.cards())
        if (card.lies()) text += describe(table, card) + "\n";
    return text;
}
