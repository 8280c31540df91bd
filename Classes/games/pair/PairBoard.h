// A board of the magic pair: tiles that lie face down, each picture on two of them. Every two that are turned cost a
// try; if they are alike, they go.
#pragma once

#include <optional>
#include <utility>
#include <vector>

struct PairBoard {
    static constexpr int gone = -1, none = -1, most = 16;

    std::vector<int> tiles; // the picture of each, or `gone`
    int tries = 0;
    int turned = none; // the tile that lies face up and waits for a second one

    struct Kind {
        int tries;
        std::vector<int> rows; // how many tiles lie in each, from the top
        int size() const;      // of all rows
    };
    static const Kind& kind(int number);
    static PairBoard deal(int number);

    enum Turn { nothing, first, miss, match };
    Turn turn(int tile);
    /// Takes any two that are alike, and costs no try.
    std::optional<std::pair<int, int>> find();

    bool isCleared() const;
    bool isStuck() const { return tries < 1 && !isCleared(); }
};
