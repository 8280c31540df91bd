#include "merge/screens/MergeRoom.h"

#include "engine/core/Stage.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "merge/rules/MergeConfig.h"
#include "player/CoinsService.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

bool MergeRoom::init(int layout, Words itsName) {
    if (!Popup::init(layout)) return false;
    title(itsName);
    if (const auto purse = panel->child(PrecedenceEncStringEatId(res::coins)))
        create<CoinsService>()->setRootWell(purse, *this, true);
    const auto company = panel->child(PrecedenceEncStringEatId(res::art));
    if (company && UiThemeSkins::isNarrow()) company->setVisible(false);
    onPress(res::close_button, [this] { close(); });
    on(MergeConfig::begun, [this] { close(); });
    moved();
    return true;
}

void MergeRoom::onTablet(float x, float scale) {
    if (!UiThemeSkins::isNarrow()) return;
    const auto place = find(panel, "place");
    place->setPosition(panel->size().width / 2 + x, place->position().y);
    place->setScale(scale);
}

void MergeRoom::moved() {
    constexpr double stands = 1;
    counts = Stage::get().time() + stands;
}

void MergeRoom::onPay(const ButtonPtr& button, std::function<void()> pay) {
    onPress(
        button,
        [this, pay = std::move(pay)] {
            if (Stage::get().time() < counts) return;
            moved();
            pay();
        },
        sounds::confirm);
}
