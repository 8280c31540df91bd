// The merge board's shops. Chests are sold for coins and for money; who has too few rubies finds them there, too; and
// the market has single things for rubies.
#pragma once

#include "merge/rules/Market.h"
#include "merge/screens/MergeRoom.h"

class MergeCoinStore : public MergeRoom {
public:
    static void open(engine::Node& over);
    bool init() override { return init(false); }

protected:
    bool init(bool rubies);

private:
    void bindChests();
    void showOffer();
    engine::NodePtr chest(int which) const;
    int great = 0; // the product that brings the greatest chest just now
};

/// The same with rubies.
class MergeStore : public MergeCoinStore {
public:
    static void open(engine::Node& over);
    bool init() override;
};

class RubyMarket : public MergeRoom {
public:
    static void open(engine::Node& over);
    bool init() override;

private:
    void updateHealthily();
    void show(const engine::NodePtr& card, const merge::market::Offer&) const;
    bool buy(int offer);
    void teach();
};
