#include "games/bingo/BingoPathScreen.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/ScrollView.h"
#include "events/HelpPage.h"
#include "events/RewardPopup.h"
#include "games/bingo/BingoPopups.h"
#include "games/bingo/BingoScreen.h"
#include "guide/Guide.h"
#include "made/names/bingo.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/bingo.h"
#include "made/texts/general.h"
#include "made/texts/level.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
namespace words = txt::bingo;

namespace {

constexpr HelpPage help{res::bingo_help, {words::help_tickets, words::help_draw, words::help_card}};
const GuideProgress known{bingo::lesson, bingo::setLesson};
constexpr GuideStep itsIcon{.text = words::guide_icon, .turn = 90, .hand = {110, 0}};
constexpr GuideStep itsTrack{
    .text = words::guide_track, .lines = 1, .textY = 300, .hand = {84, 100}, .reach = anywhere, .dim = 0};
constexpr GuideStep itsButton{.text = words::guide_play, .lines = 1, .textY = 460};

enum Stage { won = 1, lit, waits, great }; // the pictures of a round

Stage lookOf(int round, int now) {
    return round < now ? won : round == now ? lit : round % 4 ? waits : great;
}

} // namespace

void FloodPandaBingo::open(Node& home) {
    openPopup<FloodPandaBingo>(home, 0, res::LayerPandaBingo);
}

bool FloodPandaBingo::teachIcon(const NodePtr& icon) {
    return LayerGuide::instance->tryShow(known, 0, itsIcon, {icon});
}

bool FloodPandaBingo::init() {
    if (!EventLayer::init(pandaBingo, res::bingo_track)) return false;
    create<CoinsService>()->setRootWell(find(panel, res::coins), *this, true);
    const auto list = find<ScrollView>(panel, res::scroll);
    list->setSize({float(designWidth), list->size().height});
    if (isNarrow()) { // beside the button
        const auto foot = find(panel, res::group);
        foot->setScale(0.86f);
        foot->setPosition(foot->position() + Point{18, 0});
    }
    const auto play = [this] {
        foundOut(known, 2);
        FarmingCorrectBingoMain::open(*parent());
    };
    for (int round = 1; round <= bingo::rounds; round++) {
        fitRewards(find(stage(round), res::holder), bingo::prizes(round), {round % 4 ? 216.f : 290.f, 98});
        setTextFloor(find<Text>(stage(round), "ball", "Text"), std::to_string(round));
        onPress(find<Button>(stage(round), res::button), nullptr, play);
    }
    fitRewards(find(panel, res::group, res::holder), bingo::grandPrize(), {314, 104});
    onPress(res::play_button, nullptr, play);
    onPress(res::help_button, sounds::confirm, [this] { openHelp(*parent(), help); });
    for (const int more : {res::shop_button, res::more_button})
        onPress(more, nullptr, [this] { BossPandaFunnyShop::open(*parent()); });
    onPress(res::sale_button, nullptr,
            [this] { openPopup<PainterPandaBingoCommon>(*parent(), 0, res::LayerPandaBingoSteps); });
    on(bingo::changed, [this] { updateHealthily(); });
    initMatrix();
    after(0.8f, [this] { teach(); });
    return true;
}

NodePtr FloodPandaBingo::stage(int round) const {
    return find(find<ScrollView>(panel, res::scroll)->inner(), series(res::bingo_stage, round));
}

void FloodPandaBingo::initMatrix() {
    shown = bingo::round();
    for (int round = 1; round <= bingo::rounds; round++) {
        showRound(round);
        showDot(round);
    }
    scrollTo(shown, 0);
    updateHealthily();
}

void FloodPandaBingo::showRound(int round) {
    constexpr float raised = 1.1f;
    constexpr Point alone{0, 0}, beside{46, 0};
    const auto node = stage(round);
    const Stage look = lookOf(round, shown);
    const bool pair = bingo::cardsOf(round) > 1;
    const auto mini = format("bingo/mini_%d.png", look);
    find<Sprite>(node, res::picture)->setPicture(format("bingo/stage_%d.png", look));
    const auto first = find<Sprite>(node, res::mark), second = find<Sprite>(node, "second_mark");
    const float middle = find(node, res::button)->position().x;
    first->setPicture(mini);
    second->setPicture(mini);
    first->setPosition(middle - (pair ? beside : alone).x, first->position().y);
    first->setScale(pair ? 0.72f : 1);
    second->setVisible(pair);
    find(node, res::holder)->setVisible(look != won);
    find(node, res::tick)->setVisible(look == won);
    find<Button>(node, res::button)->setEnabled(look == lit);
    node->setScale(look == lit ? raised : 1);
    if (look == lit) find(find<ScrollView>(panel, res::scroll)->inner(), res::art)->setPosition(node->position());
}

/// On the way to the grand prize.
std::shared_ptr<Sprite> FloodPandaBingo::showDot(int round) const {
    const auto dot = find<Sprite>(panel, res::group, series(res::bingo_dot, round));
    dot->setPicture(format("bingo/dot_%d.png", round < shown ? 3 : round == shown ? 2 : 1));
    return dot;
}

/// The tick of the round that is won flies there.
void FloodPandaBingo::sendToDot(int round) {
    constexpr Seconds flies = 0.6f;
    const Point from = positionFor(find(stage(round), res::tick)->worldPosition());
    const Point to = positionFor(find(panel, res::group, series(res::bingo_dot, round))->worldPosition());
    const auto trail = addGladEffect(*this, "particles/comet.json", from, {0.5f, 0.5f}, 1);
    const auto tick = create<Sprite>("bingo/dot_3.png");
    tick->setPosition(from);
    tick->setScale(2);
    add(tick);
    const auto path = [to] { return ease(Ease::sineInOut, moveTo(flies, to)); };
    trail->run(sequence({path(), call([own = trail.get()] { own->stop(); })}));
    tick->run(sequence({together({path(), scaleTo(flies, 1)}), call([this, round] {
                            const auto dot = showDot(round);
                            const float full = dot->scale().x;
                            dot->run(sequence({scaleTo(0.1f, full * 1.5f), scaleTo(0.2f, full)}));
                        }),
                        removeSelf()}));
}

void FloodPandaBingo::scrollTo(int round, Seconds takes) {
    constexpr float beside = 170; // the panda looks over the round, and stays clear of the time
    const auto list = find<ScrollView>(panel, res::scroll);
    const float way = list->inner()->size().width - list->size().width;
    const float wanted = stage(round)->position().x - list->size().width / 2 + beside;
    list->scrollToPercent(std::clamp(100 * wanted / std::max(way, 1.f), 0.f, 100.f), 0, takes);
}

void FloodPandaBingo::updateHealthily() {
    showTickets();
    const bool begun = !bingo::drawn().empty();
    label(res::play_button, begun ? txt::next : txt::play);
}

void FloodPandaBingo::collect(const bingo::Draw& done) {
    constexpr Seconds looks = 0.2f, ticks = 1.7f, goes = 0.5f;
    updateHealthily();
    const auto node = stage(done.round);
    after(looks, [this, node, done, held = holdBack(done.goods)] {
        const auto tiles = find(node, res::holder)->children();
        for (size_t i = 0; i < done.goods.size() && i < tiles.size(); i++)
            flyToPurse(*parent(), tiles[i], done.goods[i]);
        shown = done.round + 1;
        showRound(done.round);
        sendToDot(done.round);
        playSoundHelp("quillmoor_sca_present");
        const auto tick = find(node, res::tick);
        tick->setScale(0);
        tick->run(ease(Ease::backOut, scaleTo(0.3f, 1)));
    });
    const auto grand = done.champion ? holdBack(bingo::grandPrize()) : HeldGoods();
    tell(looks + ticks, [this, done, grand] {
        if (done.champion)
            return void(
                openPopup<LayerBclNortheastCongrats>(*parent(), 0, res::LayerPandaBingoChampion, whileHere([this] {
                    openPopup<hoorayUmlHers>(*parent(), 0, res::LayerPandaBingoAgain,
                                             whileHere([this] { onTemporaryStart(); }));
                })));
        showRound(shown);
        showDot(shown);
        scrollTo(shown, goes);
    });
}

/// The track begins anew.
void FloodPandaBingo::onTemporaryStart() {
    playSoundHelp(sounds::popupOpens);
    initMatrix();
}

void FloodPandaBingo::teach() {
    const auto guide = LayerGuide::instance;
    if (!guide || guide->tryShow(known, 1, itsTrack, {find(panel, res::group)}, [this] { teach(); })) return;
    guide->tryShow(known, 2, itsButton, {button(res::play_button)});
}
