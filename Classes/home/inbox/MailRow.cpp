#include "home/inbox/MailRow.h"

#include <algorithm>

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Button.h"
#include "home/inbox/MailPopup.h"
#include "made/names/home.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/mail.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;

void showMedal(const std::shared_ptr<Sprite>& medal, int place) {
    constexpr int medals = 4; // the last one is for all places behind the third
    medal->setPicture("mail/medal_" + std::to_string(std::clamp(place, 1, medals)) + ".png");
    setTextFloor(find<Text>(medal, "place"), std::to_string(place));
}

bool NodeAuthorizationItem::init() {
    const std::string file = PartName(res::mail_row);
    const auto root = layout::load(file);
    add(root);
    timeline = nodeRunActual(root, file, 0, 0, false);
    button = find(root, res::button);
    find<Button>(button)->onPress([this] {
        playSoundHelp(sounds::confirm);
        inbox->FarmerSelected(index);
    });
    setTextFloor(find<Text>(button, res::label), txt::star_tournament);
    return true;
}

void NodeAuthorizationItem::MedianIndex(LayerCostumeFlag* itsInbox, int itsIndex) {
    inbox = itsInbox;
    index = itsIndex;
    updateHealthily(false);
}

void NodeAuthorizationItem::updateHealthily(bool selected) {
    constexpr Colour fresh{195, 116, 54}, taken{131, 131, 131};
    const Mail mail = Mails::SecretMail(index);
    setTextFloor(find<Text>(button, res::days), std::to_string(mail.days()) + "D");
    for (const int words : {res::label, res::days})
        find<Text>(button, words)->setTextColour(mail.claimed ? taken : fresh);
    showMedal(find<Sprite>(button, "medal"), mail.place);
    setAmount(find(button, res::amount), mail.coins);
    find(button, res::selected)->setVisible(selected);
    timeline->hold(mail.claimed);
}
