// A collector swallows cards of its colour on their way to the waste, and goes when it has had enough.
#include "Young/Sound.h"
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"
#include "made/names/shell.h"

using namespace engine;

namespace {

class Collector : public NodeCard {
public:
    using NodeCard::init;
    void refresh(const Card& card) override {
        NodeCard::refresh(card);
        // Later the number waits for the card that flies in.
        if (!std::exchange(counts, true)) showCount(*ring(), card.tu);
    }
    void swallow(int left) {
        showCount(*ring(), left);
        ring()->play("swallows", false);
        ring()->queue(left ? "idle" : "leaves", left > 0);
    }

private:
    std::shared_ptr<Figure> ring() const { return find<Figure>(face, res::art); }
    bool counts = false;
};

class NodeCardRedCollector : public Collector {
public:
    bool init() override { return Collector::init(res::red_collector_card); }
};
class NodeCardBlackCollector : public Collector {
public:
    bool init() override { return Collector::init(res::black_collector_card); }
};

void take(LayerCardTable& table, const Happening& h) {
    constexpr Seconds arrives = 0.25f, leaves = 0.9f, fades = 0.4f;
    Collector& collector = table.card<Collector>(h.card);
    collector.after(arrives, [&table, &collector, h] {
        playSoundHelp(h.number ? "quillmoor_sha_ancient" : "quillmoor_gho_desk");
        collector.swallow(h.number);
        const bool red = table.rules().card(h.card).t == kind::redCollector;
        table.playLayoutEffect(red ? "quillmoor_exam_plan.csb" : "quillmoor_exam_station.csb", collector.position(),
                               effectZ);
    });
    if (h.number == 0) collector.run(sequence({wait(leaves), fadeOut(fades), removeSelf()}));
}

} // namespace

const CardLook looks::collector{
    .cards = {{kind::redCollector, makeCard<NodeCardRedCollector>},
              {kind::blackCollector, makeCard<NodeCardBlackCollector>}},
    .events = {{What::collects, take}},
};
