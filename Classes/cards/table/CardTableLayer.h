// The play layer: the cards of a level on the screen. The rules live in CardTable (cards/model); this layer hands it
// taps and time, and shows what it tells. How each thing looks stands in looks/, see Looks.h.
//
// Places are counted from the middle of the table, x to the right, y up.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "cards/model/CardTable.h"
#include "cards/table/CardNode.h"
#include "shell/Find.h"

class LayerCardTable : public engine::Node {
public:
    using Point = engine::Point;
    using Seconds = engine::Seconds;
    using Node::init;
    /// Deals the level's first table.
    bool init(LevelData, int levelNumber, std::shared_ptr<Outside>);
    /// The layer of the level that is played; null when there is none.
    static LayerCardTable* getInstance() { return current; }
    ~LayerCardTable() override;

    const CardTable& rules() const { return *table; }

    // ---- what the player does
    void TelegraphTaped(int card);
    /// Takes the top waste card back as soon as it lies, unless `pays` says no then. If another card has come on it,
    /// nothing is taken back.
    void undo(std::function<bool()> pays = {});
    /// New cards at the end of the stock.
    void CommentBLCards(int count, Seconds delay);
    /// The joker button's joker jumps to the waste, from this point of the screen.
    void placeJokerOnWaste(Point world);
    void giveUp();
    /// Calls as soon as the table is ready for it: a card may still be on its way, or a booster at work. The latest
    /// wish counts, and none after the level's end.
    void whenReady(std::function<bool(const CardTable&)> ready, std::function<void()> then);
    void startLevel();

    // ---- for what stands around the table
    /// Calls with everything that happens, as it begins; until that node goes.
    void tell(const engine::NodePtr& listener, std::function<void(const Happening&)>);
    /// Where keys fly to and streak rewards come from: the middle of these nodes.
    std::weak_ptr<Node> keyCounter, streakBar;
    /// What trembles when a volcano erupts: the picture below the table.
    std::weak_ptr<Node> ground;

    // ---- for the looks
    Point jokerFrom; // where the joker's button is
    /// The node of a card; made when it is first asked for.
    NodeCard& card(int id);
    /// The same, where a look knows what it is.
    template <class T>
    T& card(int id) {
        return dynamic_cast<T&>(card(id));
    }
    /// In place of the node that the card had.
    NodeCard& renew(int id);

    Point stockPosition(int index) const;
    Point wastePosition() const;
    int stockZOrder(int index) const;
    /// Where the card lies when nothing moves it.
    Point home(const Card&) const;
    /// Puts it there, as it lies there, and ends what it was doing.
    void rest(int id);
    /// Brings it to the middle of the table, in front of the others, where everybody sees what it does.
    void toMiddle(int id, Seconds, float scale = 1.3f);
    /// The cards of the stock close up, or make room.
    void arrangeStock(Seconds);
    /// On the waste the top card hides all others.
    void arrangeWaste();

    /// Shows a layout once, from its first frame to its last, and removes it.
    engine::NodePtr playLayoutEffect(const PartName& layout, Point, int z);
    void shake(Seconds);
    /// A place on this layer for something that stands elsewhere on the screen.
    Point placeOf(const std::weak_ptr<Node>&, Point otherwise) const;

private:
    void begin();
    void show();
    void show(const Happening&);
    void clear();
    float pilesHeight() const;

    static inline LayerCardTable* current = nullptr;
    std::shared_ptr<Outside> around;
    std::optional<CardTable> table;
    std::vector<std::shared_ptr<NodeCard>> nodes; // by card
    struct Listener {
        std::weak_ptr<Node> node;
        std::function<void(const Happening&)> call;
    };
    std::vector<Listener> listeners;
    int attempts = 0; // since the layer was made
};

/// What lies in front: cards on their way, and effects above them.
constexpr int flyingZ = 100, effectZ = 101;
