// The whole table of features: what only one of them may have, and what each of them needs elsewhere.
#include <gtest/gtest.h>

#include <map>

#include "shell/Feature.h"

namespace {

/// Who has what. A second one is a mistake.
class Owners {
public:
    explicit Owners(std::string ofWhat) : what(std::move(ofWhat)) {}
    void add(int number, FeatureId owner) {
        const auto [first, isNew] = owners.emplace(number, owner);
        EXPECT_TRUE(isNew) << what << " " << number << " belongs to " << features::name(first->second) << " and to "
                           << features::name(owner) << "; " << owners.rbegin()->first + 1 << " is free";
    }

private:
    std::string what;
    std::map<int, FeatureId> owners;
};

constexpr EActivitiesType runs[] = {
#define FEATURE(name, run, row) EActivitiesType(run),
#include "shell/FeatureList.inc"
#undef FEATURE
};

} // namespace

TEST(FeatureTable, EverythingHasOneOwner) {
    constexpr int firstTicketPack = 26, lastTicketPack = 28; // of any way of boards: the order knows whose they are
    Owners ids("feature"), products("product"), items("item"), screens("screen"), offers("turn among the offers");
    std::map<HomeIcon::Where, Owners> icons;
    for (const auto& [id, feature] : featureTable()) {
        ids.add(int(id), id);
        if (feature->run.type != EActivitiesType::none)
            EXPECT_EQ(feature->run.type, runs[size_t(id)]) << features::name(id);
        for (const auto& counted : feature->items) items.add(counted.item, id);
        for (const HomeScreen& screen : feature->screens) screens.add(int(screen.number), id);
        for (const HomeOffer& offer : feature->offers) offers.add(offer.turn, id);
        for (const HomeIcon& icon : feature->icons) {
            icons.try_emplace(icon.where, "turn among the icons").first->second.add(icon.turn, id);
            if (icon.teach) offers.add(icon.teachTurn, id);
        }
        for (const Sale& sale : feature->sales)
            for (const Product& product : sale.products) {
                EXPECT_GT(centsOf(product.number), 0) << product.number;
                if (product.number < firstTicketPack || product.number > lastTicketPack)
                    products.add(product.number, id);
            }
    }
}

// They lie on the cards, or come with each win.
TEST(FeatureTable, EachEventsTicketsCanBeWon) {
    for (const auto& [id, feature] : featureTable())
        if (feature->tickets.add)
            EXPECT_TRUE(feature->tickets.perWin || (int(id) < tokenFeatures && feature->tokens.cards))
                << features::name(id);
}
