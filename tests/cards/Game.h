// A card table in a line of text, so that a test can show the situation it is about.
//
//     Game game("6h 7s(6h) Kd+b3(7s) volcano", "5c 9d 2h");
//
// First the table, then the stock, whose first card is drawn at the start. Ranks A 2 .. 9 T J Q K, `?` open, `*` wild;
// suits h d (red) s c (black); or the name of a special kind. In brackets: what lies on the card. `+b3` sets a field of
// its record by the key that level files use, `+n3` its rank field. Equal cards get names: `a=6h b=6h 7s(a)`.
#pragma once

#include <algorithm>
#include <map>
#include <sstream>

#include "cards/model/CardTable.h"

class Game : public CardTable {
public:
    explicit Game(const std::string& tables, const std::string& cards = "5c", int at = 30, Outside* world = nullptr)
        : Game(read(tables, cards), tables, cards, at, world) {}
    /// The same on a level with prices, rewards or whatever else the test needs.
    Game(const LevelData& base, const std::string& tables, const std::string& cards, int at = 30,
         Outside* world = nullptr)
        : CardTable(base, at, world) {
        startLevel();
        int id = 0;
        for (const auto& text : words(tables.substr(0, tables.find('/')))) name(nameOf(text), id++);
        for (const auto& text : words(cards)) {
            const CardData face = record(text);
            card(id).num = face.num;
            card(id).t = face.t;
            name(nameOf(text), id++);
        }
        std::istringstream each(tables);
        for (std::string one; std::getline(each, one, '/');) later.push_back(words(one));
        settle();
        happenings();
    }

    int operator[](const std::string& name) {
        learnNames();
        const auto found = names.find(name);
        if (found == names.end()) throw std::invalid_argument("no card " + name);
        return found->second;
    }
    Card& at(const std::string& name) { return card((*this)[name]); }

    /// The tap alone; play() also waits for all that it sets off.
    using CardTable::tap;
    void tap(const std::string& name) { tap((*this)[name]); }
    void play(const std::string& name) {
        tap(name);
        settle();
    }
    void draw() {
        tap(stockCards().at(0));
        settle();
    }

    std::string table() { return list(tableCards()); }
    std::string waste() { return list(wasteCards()); }
    std::string stock() { return list(stockCards()); }
    /// How often this has happened since the level began.
    int told(What what) {
        for (const Happening& one : happenings()) heard[one.what]++;
        return heard[what];
    }

    /// The table part of a line, as level data; `/` begins the next table.
    static LevelData read(const std::string& tables, const std::string& stockCards) {
        LevelData made;
        std::istringstream all(tables);
        std::string one;
        for (int t = 0; std::getline(all, one, '/'); t++) {
            auto& cards = t ? made.extraTablesCards.emplace_back() : made.cards;
            std::map<std::string, int> ids;
            for (const auto& text : words(one)) {
                cards.push_back(record(text));
                cards.back().id = int(cards.size());
                cards.back().x = float(10 * cards.size());
                ids[nameOf(text)] = cards.back().id;
                if (const auto above = text.find('('); above != std::string::npos) {
                    std::istringstream names(text.substr(above + 1, text.size() - above - 2));
                    for (std::string name; std::getline(names, name, ',');) cards.back().o.push_back(ids.at(name));
                }
            }
        }
        made.bottomNum = int(words(stockCards).size());
        return made;
    }

private:
    void name(const std::string& text, int id) {
        if (!names.emplace(text, id).second) throw std::invalid_argument("two cards are called " + text);
    }

    // The cards of a later table exist once it is dealt.
    void learnNames() {
        if (named == tableIndex || tableCards().empty()) return;
        named = tableIndex;
        int id = tableCards().front();
        for (const auto& text : later[size_t(named)]) name(nameOf(text), id++);
    }

    std::string list(const std::vector<int>& ids) {
        learnNames();
        std::string text;
        for (const int id : ids) {
            std::string name = "?";
            for (const auto& [known, its] : names)
                if (its == id) name = known;
            text += (text.empty() ? "" : " ") + name;
        }
        return text;
    }

    static std::vector<std::string> words(const std::string& line) {
        std::istringstream in(line);
        return {std::istream_iterator<std::string>(in), {}};
    }

    // a=6h+b3(7s): the name is "a", or the face itself.
    static std::string nameOf(const std::string& text) {
        const auto named = text.find('=');
        return text.substr(0, named != std::string::npos ? named : text.find_first_of("+("));
    }

    static CardData record(std::string text) {
        text = text.substr(text.find('=') == std::string::npos ? 0 : text.find('=') + 1);
        CardData card;
        const std::string face = text.substr(0, text.find_first_of("+("));
        const auto special = std::ranges::find(kind::all, face, &kind::Kind::name);
        if (special != std::end(kind::all)) {
            card.t = special->number;
        } else if (face != "collector") { // `+tu` says which
            const std::string ranks = "A23456789TJQK", suits = "hdsc";
            if (face.size() != 2 || suits.find(face[1]) == std::string::npos)
                throw std::invalid_argument("card " + text);
            card.num = face[0] == '?' ? openRank : face[0] == '*' ? wild : int(ranks.find(face[0]));
            card.t = int(suits.find(face[1]));
        }
        for (auto plus = text.find('+'); plus != std::string::npos; plus = text.find('+', plus + 1)) {
            const size_t number = text.find_first_of("-0123456789", plus);
            card.*field(text.substr(plus + 1, number - plus - 1)) = std::stoi(text.substr(number));
        }
        return card;
    }

    static int CardData::*field(const std::string& name) {
        if (name == "n") return &CardData::num;
        if (name == "r") return &CardData::r;
        if (name == "i") return &CardData::i;
        const auto found = std::ranges::find(cardFields, name, &CardField::name);
        if (found == std::end(cardFields)) throw std::invalid_argument("a card has no " + name);
        return found->value;
    }

    std::map<std::string, int> names;
    std::vector<std::vector<std::string>> later;
    int named = 0;
    std::map<What, int> heard;
};
