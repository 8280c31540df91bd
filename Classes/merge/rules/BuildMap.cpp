#include "merge/rules/BuildMap.h"

#include <algorithm>
#include <array>

#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "engine/store/Store.h"
#include "merge/rules/MergeChests.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergePass.h"
#include "merge/rules/MergeState.h"
#include "merge/rules/Storage.h"
#include "player/CoinsService.h"

namespace merge::map {

namespace {

// KIND_LEVEL is built with one such thing. KIND_LEVELa... makes that piece greater, with two kinds of things: kind,
// level and how many.
constexpr const char* codes[phases] = {
    "4_3 3_4 1_4 6_2 4_4 2_6 3_8 1_6 4_8 5_9 6_10 "
    "3_4a11_4_1_12_2_1 6_2a14_3_1_12_5_1 1_6a13_4_1_12_4_1 4_8a13_3_1_12_3_1 1_4a11_3_1_12_1_1",
    "1_5 2_3 3_5 4_3 5_2 5_8 6_3 6_7 7_4 7_6 7_10 8_3 8_6 8_9 11_10 "
    "3_5a14_2_1_12_3_1 5_8a14_3_1_12_3_1 6_3a14_3_2_12_4_2 7_4a14_4_1_12_5_2 7_6a14_5_1_12_6_1 7_10a14_6_1_12_5_1 "
    "8_9a14_6_2_12_6_1",
    "6_2 4_4 3_5 4_2 15_5 7_3 8_2 2_6 1_6 5_6 9_7 7_9 11_7 9_10 8_9 15_11 15_8 11_12 "
    "1_6a16_3_1_14_3_1 15_8a12_6_1_14_6_2 4_4a12_5_1_14_5_2 7_9a12_5_2_14_4_1 3_5a16_4_1_14_4_1 15_11a16_6_2_14_5_2 "
    "6_2a16_4_2_14_6_2",
    "8_5 9_8 9_6 6_3 1_6 5_2 7_2 8_3 4_7 3_5 7_6 9_9 6_8 8_10 7_8 7_10 15_12 11_11 4_5 5_10 2_6 "
    "7_10a14_6_1_16_6_2 7_8a12_4_1_16_6_1 9_8a12_5_2_16_6_2 7_2a14_6_1_16_4_2 7_6a14_5_2_16_5_2 8_10a14_5_1_16_4_2 "
    "6_8a12_4_2_16_5_2 4_7a14_5_1_16_5_2 4_5a14_5_1_16_6_1 15_12a14_2_2_16_6_2",
    "8_10 5_10 7_6 6_9 4_4 9_9 4_8 8_9 10_11 7_9 10_9 10_12 10_13 10_10 10_14 10_15 15_12 15_10 15_7 29_7"};

constexpr int rewards[phases] = {30'000, 100'000, 500'000, 1'000'000, 1'500'000};
constexpr int offered = 4;
constexpr const char* flagsKey = "merge_build_finishedv2";

std::vector<Piece> readCodes(const char* row) {
    std::vector<Piece> all;
    for (const std::string& code : EulerianString(row, " ", true)) {
        std::vector<int> of;
        for (const std::string& number : EulerianString(code, "a_", true)) of.push_back(std::stoi(number));
        Piece piece{code, {{known({of[0], of[1]}), 1}}};
        if (of.size() > 2) {
            const auto base = code.substr(0, code.find('a'));
            piece.base = int(std::ranges::find(all, base, &Piece::code) - all.begin());
            piece.needs = {{known({of[2], of[3]}), of[4]}, {known({of[5], of[6]}), of[7]}};
        }
        all.push_back(std::move(piece));
    }
    return all;
}

/// Phases are divided by #, their pieces by *.
using Flags = std::array<std::vector<bool>, phases>;
Flags flagsIn(const std::string& text) {
    Flags flags;
    const auto rows = EulerianString(text, "#", false);
    for (size_t p = 0; p < flags.size(); p++) {
        if (p < rows.size())
            for (const std::string& flag : EulerianString(rows[p], "*", false)) flags[p].push_back(flag == "1");
        flags[p].resize(pieces(int(p)).size());
    }
    return flags;
}
/// Screens ask for every piece: the text is read when it has changed.
const Flags& readFlags() {
    static std::string text = "-";
    static Flags flags;
    if (const std::string now = engine::Store::get().text(flagsKey); now != text) {
        flags = flagsIn(now);
        text = now;
    }
    return flags;
}
void writeFlags(const Flags& flags) {
    std::string text;
    for (size_t p = 0; p < flags.size(); p++) {
        if (p) text += '#';
        for (size_t i = 0; i < flags[p].size(); i++) text += std::string(i ? "*" : "") + (flags[p][i] ? '1' : '0');
    }
    engine::Store::get().set(flagsKey, std::move(text));
}

bool exists(int phase, int piece) {
    return phase >= 0 && phase < phases && piece >= 0 && piece < int(pieces(phase).size());
}

} // namespace

const std::vector<Piece>& pieces(int phase) {
    static const auto all = [] {
        std::array<std::vector<Piece>, phases> made;
        std::ranges::transform(codes, made.begin(), readCodes);
        return made;
    }();
    return all[size_t(phase)];
}
int size(int phase) {
    return int(std::ranges::count(pieces(phase), -1, &Piece::base));
}
int reward(int phase) {
    return rewards[phase];
}

int phase() {
    return kept::townPhase.get();
}
bool isBuilt(int phase, int piece) {
    return exists(phase, piece) && readFlags()[size_t(phase)][size_t(piece)];
}
int built(int phase) {
    const auto& flags = readFlags()[size_t(phase)];
    return int(std::count(flags.begin(), flags.begin() + size(phase), true));
}

bool isOffered(int phase, int piece) {
    if (!exists(phase, piece) || phase > map::phase()) return false;
    const auto& flags = readFlags()[size_t(phase)];
    if (flags[size_t(piece)]) return false;
    if (const int base = pieces(phase)[size_t(piece)].base; base >= 0) return flags[size_t(base)];
    return phase == map::phase() && std::count(flags.begin(), flags.begin() + piece, false) < offered;
}

bool canBuild(int phase, int piece) {
    return isOffered(phase, piece) && std::ranges::all_of(pieces(phase)[size_t(piece)].needs, [](const auto& need) {
               return storage::atHand(need.item) >= need.count;
           });
}

bool wants(MergeItemData item) {
    for (int p = 0; p <= phase(); p++)
        for (int i = 0; i < int(pieces(p).size()); i++)
            if (isOffered(p, i) && std::ranges::count(pieces(p)[size_t(i)].needs, item, &Generator::Need::item))
                return true;
    return false;
}

std::vector<MergeItemData> ready() {
    std::vector<MergeItemData> all;
    for (int p = 0; p <= phase(); p++)
        for (int i = 0; i < int(pieces(p).size()); i++)
            if (canBuild(p, i)) all.push_back(pieces(p)[size_t(i)].needs[0].item);
    return all;
}

Built build(int phase, int piece) {
    if (!canBuild(phase, piece)) return {};
    for (const auto& [item, times] : pieces(phase)[size_t(piece)].needs)
        for (int i = 0; i < times; i++) storage::use(item);
    Flags flags = readFlags();
    flags[size_t(phase)][size_t(piece)] = true;
    writeFlags(flags);
    pass::addDrops(drops);

    Built done{.done = true};
    if (built(phase) == size(phase) && kept::townPaid.get() <= phase) {
        done.coins = reward(phase);
        done.chest = phase < 2;
        CoinsService::CompileCount(done.coins);
        if (done.chest) chests::add(1, 3);
        kept::townPaid.set(phase + 1);
        kept::townPhase.change(1); // the last one stays
    }
    engine::events::post(changed);
    return done;
}

void reset() {
    engine::Store::get().set(flagsKey, std::string());
}

} // namespace merge::map
