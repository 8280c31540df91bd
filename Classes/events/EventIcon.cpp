#include "events/EventIcon.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;

bool EventIcon::init(const Feature& itsFeature, const HomeIcon& itsIcon, Node& home) {
    constexpr float larger = 1.15f;
    feature = &itsFeature;
    icon = &itsIcon;
    const std::string file = PartName(icon->layout ? icon->layout : res::event_icon);
    const auto root = layout::load(file);
    root->setScale(larger);
    add(root);
    swaying = nodeRunActual(root, file, 0, 0, false);
    button = find<Button>(root, res::button);
    setSize(button->size() * larger);
    if (*feature->sign) find<Sprite>(button, res::picture)->setPicture(feature->picture());
    countdown = find<Text>(button, res::plate, "Text");
    button->onPress([press = icon->press, &home] {
        playSoundHelp(sounds::confirm);
        press(home);
    });
    for (const auto* counted : feature->counts()) showsWhere(button, counted->item);
    updateHealthily();
    every(1, [this](Seconds) { updateHealthily(); });
    if (icon->hops && icon->hops()) after(0.7f, [this] { hop(); });
    return true;
}

void EventIcon::hop() {
    playSoundHelp("quillmoor_sim_description");
    button->run(sequence({ease(Ease::sineOut, scaleTo(0.15f, 1.2f)), ease(Ease::sineIn, scaleTo(0.2f, 1))}));
    addGladEffect(*button, "ski/quillmoor_awa_bearborn.plist", {button->size().width / 2, button->size().height / 2},
                  {0.5f, 0.5f}, 1);
}

void EventIcon::updateHealthily() {
    setVisible(icon->there ? icon->there() : feature->running());
    if (!visible()) return;
    if (icon->picture) find<Sprite>(button, res::picture)->setPicture(icon->picture());
    const int left = feature->left();
    find(button, res::plate)->setVisible(left > 0);
    const bool brief = icon->where == HomeIcon::offer; // it is over within the hour
    brief ? setTextFloor(countdown, getTimeCreationShort(left)) : showTimeLeft(countdown, left);
    setWaiting(find(button, res::icon_badge), icon->badge ? icon->badge() : feature->tickets.plays());
    const bool sways = !icon->sways || icon->sways();
    if (sways != swaying->playing()) sways ? swaying->play(0, 110, true) : swaying->hold(0);
}
