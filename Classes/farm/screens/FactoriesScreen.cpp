#include "farm/screens/FactoriesScreen.h"

#include "farm/screens/FactoryScreen.h"
#include "made/names/farm.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "shell/Amounts.h"
#include "shell/Texts.h"

using namespace engine;

bool wonderfulLoop::init() {
    if (!FarmRoom::init(res::factories_layout)) return false;
    setTitle(txt::farm::factories);
    setTextFloor(find<Text>(stage, res::collect_all, "Text"), txt::farm::collect_all);
    for (int f = 0; f < farm::factories; f++) {
        const auto& button = factories[size_t(f)] = find<Button>(stage, series(res::factory, f));
        setTextFloor(find<Text>(button, "Text"), txt::farm::bakery + f);
        onPress(button, sounds::confirm, [this, f] { open(f); });
    }
    onPress(res::barn_button, nullptr, [this] { openBarn(); });
    onPress(res::orders_button, nullptr, [this] { openOrders(); });
    onPress(find<Button>(stage, res::collect_all), nullptr, [this] { collectAll(); });
    everySecond([this] {
        FarmRowProgram::factoryExam();
        updateHealthily();
    });
    return true;
}

void wonderfulLoop::updateHealthily() {
    for (int f = 0; f < farm::factories; f++) {
        const auto& button = factories[size_t(f)];
        const bool built = FarmRowProgram::PaletteIsSetup(f), works = FarmRowProgram::factoryIsFunction(f);
        find<Sprite>(button, res::mark)->setLook(built ? Look::plain : Look::grey);
        find(button, res::locked)->setVisible(!built);
        find(button, res::unread)->setVisible(built && FarmRowProgram::factoryTopSentence(f) > 0);
        find(button, res::countdown)->setVisible(works);
        if (works)
            setTextFloor(find<Text>(button, res::countdown, "Text"),
                         getTimeCreationShort(FarmRowProgram::secondsLeft(f)));
    }
    find<Button>(stage, res::collect_all)->setBright(FarmRowProgram::anythingToCollect());
    find(panel, res::orders_button, res::unread)->setVisible(FarmRowProgram::canDeliverAny());
}

void wonderfulLoop::open(FarmFactoryType f) {
    if (FarmRowProgram::PaletteIsSetup(f)) {
        FarmPdaFactoryTemplefairs::factoryType = f;
        openPopup<FarmPdaFactoryTemplefairs>(*parent(), 0, res::farm_factory);
        return;
    }
    const auto hint = find(panel, res::hint);
    setTextFloor(find<Text>(hint, "Text"), {txt::farm::not_built_yet, getStringById(txt::farm::bakery + f)}, 2);
    hint->stopActions();
    hint->setPosition(hint->positionFor(factories[size_t(f)]->worldPosition()) + Point{0, 60});
    hint->setOpacity(255);
    hint->run(sequence({show(), wait(1.25f), fadeOut(0.3f), hide()}));
}

void wonderfulLoop::collectAll() {
    if (!FarmRowProgram::anythingToCollect()) return;
    const auto collected = FarmRowProgram::collectAll();
    if (collected.empty()) return openBarn(); // it is full
    Seconds late = 0;
    for (const auto& [factory, place, product] : collected) {
        fly(farm::productTable[product].picture, factories[size_t(factory)]->worldPosition(), button(res::barn_button),
            late);
        late += 0.1f;
    }
    updateHealthily();
}
