// A home of the panda, still in its boxes. Each piece of furniture lies under the boxes of a board; a ticket opens one
// of them, and when the piece is free it moves into its room. Chapters and whole rooms bring prizes. There are two such
// homes, PandaRooms.h and SweetHome.h: each is a table of rooms and packs, and says where its numbers are stored.
//
// Here are the rules. An opened box, what was found, and all that follows from it are one step, which is stored and
// paid before anything is seen; the screens (BoxBoard, DecoratedRoom) tell it as a story.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Young/StarList.h"
#include "engine/core/Geometry.h"
#include "shell/Feature.h"

class BoxedHome {
public:
    static constexpr int mostCells = 36, mostChapters = 4, packCount = 3;

    /// How many cells a board has on a side, and which of them the piece lies on: rows from the lowest one up.
    struct Board {
        int side;
        std::string_view mask;
    };
    struct Chapter {
        int pieces;
        std::vector<Item> prizes;
        Words name = {}; // where it has one beside its number
    };
    struct Room {
        Words name, firstPiece;   // the others' names follow
        Words praise;             // when all of it stands there
        int layout, layer;        // its screen, and the name under which that opens
        const char *hidden, *own; // a piece's picture on its board, and by itself
        std::vector<Board> boards;
        std::vector<Chapter> chapters;
        std::vector<Item> prize;

        int pieces() const { return int(boards.size()); }
    };
    using Packs = std::vector<std::vector<Item>>;

    const Feature& event;
    const char* const changed; // posted for its tickets, and for what is in its shop
    const std::vector<Room> rooms;
    const Packs packs; // the first one is bought, and the others come along

    virtual int room() const { return 0; }    // that is being furnished
    virtual int furnished(int room) const;    // pieces that stand in it
    int chapter() const;                      // from 0
    int firstOf(int room, int chapter) const; // piece
    int foundOf(int room, int chapter) const;
    /// All is found, and there are no more boxes until the player begins anew.
    bool isComplete() const { return furnished(room()) == rooms[size_t(room())].pieces(); }

    // ---- The board: cells count from 0, row by row from the lower left
    int piece() const; // that lies on it, from 0
    int side() const { return board().side; }
    bool isCovered(int cell) const;
    /// The cells that the piece lies on.
    std::vector<int> hidden() const;
    /// The middle of its picture: 0 to 1, from the lower left corner of the board.
    engine::Point middle() const;

    struct Found {
        int room = 0, piece = 0, coins = 0;
        bool doubled = false;
        int chapter = -1;   // that is complete with it
        bool whole = false; // ... and so is the room
    };
    struct Opened {
        bool done = false;        // a box, for a ticket
        int coins = 0;            // that lay in it
        std::vector<Found> found; // none, or one
    };
    Opened open(int cell) const;
    /// A piece that lies free already, whatever has kept it from its room. Nothing is found where one is still hidden.
    Opened settle() const;

    // ---- The shop
    bool isTaken(int pack) const { return stored.taken.get(pack); }
    bool isOpen(int pack) const { return !isTaken(pack) && (pack == 0 || isTaken(0)); } // can be had now
    std::vector<Item> take(int pack) const;
    void bought() const;

    /// The next step of the board's lessons.
    int lesson() const { return stored.lesson.get(); }
    void setLesson(int step) const { stored.lesson.set(step); }

protected:
    struct Numbers {
        const StarNumber &tickets, &lesson, &taken, &chapter, &piece;
        const StarNumber& place;   // row and column
        const StarNumber& covered; // cells
    };
    struct Cell {
        int row, column;
        bool operator==(const Cell&) const = default;
    };
    BoxedHome(const Feature&, const char* changed, const Numbers&, std::vector<Room>, Packs);
    virtual ~BoxedHome() = default;

    const Board& board() const { return rooms[size_t(room())].boards[size_t(piece())]; }
    static std::vector<std::string> rowsOf(const Board&);

    /// Where a piece may lie on its board; none when its place is fixed.
    virtual std::vector<Cell> places() const = 0;
    /// The lowest and leftmost cell of its mask, when it lies at a place.
    virtual Cell corner(Cell place) const = 0;
    virtual engine::Point middleAt(Cell place) const = 0;
    /// In a hundred boxes, so many have coins.
    virtual int boxesWithCoins() const = 0;
    /// Stores what is special about the home.
    virtual void movedIn(const Found&) const {}

    const Numbers stored;

private:
    Cell place() const;
    bool isFree() const;
    Found finish() const;
};
