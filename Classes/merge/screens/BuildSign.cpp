#include "merge/screens/BuildSign.h"

#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "merge/rules/Storage.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

namespace {
constexpr int most = 2; // kinds of things
} // namespace

bool PlayerMergeWelcomeHammer::init() {
    sign = layout::load("merge/town_sign.csb");
    add(sign);
    setVisible(false);
    const auto build = find<Button>(sign, res::action_button);
    setTextFloor(find<Text>(build, "Text"), txt::merge::build);
    build->onPress([this] {
        if (onBuild) onBuild(phase, piece);
    });
    for (int i = 0; i < most; i++)
        find<Button>(sign, format("need%d", i))->onPress([this, i] {
            if (onItem) onItem(map::pieces(phase)[size_t(piece)].needs[size_t(i)].item);
        });
    for (const char* event : {changed, storage::changed, map::changed}) on(event, [this] { updateHealthily(); });
    return true;
}

void PlayerMergeWelcomeHammer::show(int itsPhase, int itsPiece) {
    phase = itsPhase;
    piece = itsPiece;
    setVisible(true);
    updateHealthily();
}

void PlayerMergeWelcomeHammer::updateHealthily() {
    constexpr float across = 122;
    if (!visible()) return;
    if (!map::isOffered(phase, piece)) return hide();
    const auto& needs = map::pieces(phase)[size_t(piece)].needs;
    for (int i = 0; i < most; i++) {
        const auto place = find(sign, format("need%d", i));
        place->setVisible(i < int(needs.size()));
        if (!place->visible()) continue;
        const auto& [item, count] = needs[size_t(i)];
        const int held = storage::atHand(item);
        place->setPosition(across * (float(i) - float(needs.size() - 1) / 2), place->position().y);
        find<Sprite>(place, res::picture)->setPicture(picture(item));
        find(place, res::tick)->setVisible(held >= count);
        find(place, res::tally)->setVisible(held < count);
        setTextFloor(find<Text>(place, res::tally, "Text"), outOf(held, count));
    }
    find<Button>(sign, res::action_button)->setUsable(map::canBuild(phase, piece));
}
