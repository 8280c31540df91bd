#include "merge/screens/MergeRoom.h"

#include "made/names/shell.h"
#include "merge/rules/MergeConfig.h"
#include "player/CoinsService.h"
#include "shell/VisibleSize.h"

using namespace engine;

bool MergeRoom::init(int layout, Words itsName) {
    if (!Popup::init(layout, {.sound = sounds::window})) return false;
    title(itsName);
    fitTitle();
    if (const auto purse = panel->child(PartName(res::coins))) create<CoinsService>()->setRootWell(purse, *this, true);
    const auto company = panel->child(PartName(res::art));
    if (company && isNarrow()) company->setVisible(false);
    onPress(res::close_button, sounds::window, [this] { close(); });
    on(MergeConfig::begun, [this] { close(); });
    return true;
}

void MergeRoom::onTablet(float x, float scale) {
    if (!isNarrow()) return;
    const auto place = find(panel, "place");
    place->setPosition(panel->size().width / 2 + x, place->position().y);
    place->setScale(scale);
}

void MergeRoom::onPay(const ButtonPtr& button, std::function<bool()> pay) {
    onPress(button, sounds::confirm, [pay = std::move(pay)] {
        if (!Thumb::tooSoon() && pay()) Thumb::lookAnew();
    });
}
