#include "home/inbox/MailPopup.h"

#include "engine/graphics/Sprite.h"
#include "home/inbox/MailRow.h"
#include "made/names/home.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/mail.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

bool LayerCostumeFlag::init() {
    if (!Popup::init("level/must_germany.csb")) return false;
    letters = find(panel, res::mails);
    if (isNarrow()) letters->setScale(0.86f);
    list = find<ScrollView>(letters, res::scroll);
    title(txt::prize_mail);
    setTextFloor(find<Text>(letters, "letter", res::label), txt::star_tournament);
    setTextFloor(find<Text>(letters, res::claim_button, "Text"), txt::claim);
    setTextFloor(find<Text>(letters, res::claimed_mark, "Text"), txt::claimed);
    setTextFloor(text(res::no_mail, res::message), txt::no_mail, 2);
    onPressClose({res::close_button});
    onPress(button(res::mails, res::claim_button), sounds::confirm, [this] { takePrize(); });
    onPress(button(res::mails, res::delete_button), sounds::confirm, [this] { throwAway(); });
    if (mails.empty()) readAlmost();
    updateHealthily();
    letterComes(0.3f); // the envelope is there by then
    return true;
}

void LayerCostumeFlag::FarmerSelected(int index) {
    const bool another = index != selected;
    selected = index;
    updateHealthily();
    if (another) letterComes(0);
}

void LayerCostumeFlag::updateHealthily() {
    find(panel, res::no_mail)->setVisible(mails.empty());
    letters->setVisible(!mails.empty());
    if (mails.empty()) return;
    if (rows.size() != mails.size()) fillList();
    for (int i = 0; i < int(rows.size()); i++) rows[size_t(i)]->updateHealthily(i == selected);
    showMail();
}

void LayerCostumeFlag::fillList() {
    constexpr float left = 8, apart = 130;
    for (const auto& row : rows) row->remove();
    rows.clear();
    list->setInnerSize({list->size().width, std::max(list->size().height, apart * float(mails.size()))});
    for (int i = 0; i < int(mails.size()); i++) {
        rows.push_back(create<NodeAuthorizationItem>());
        rows.back()->MedianIndex(this, i);
        rows.back()->setPosition(left, list->inner()->size().height - apart * float(i));
        list->inner()->add(rows.back());
    }
}

void LayerCostumeFlag::showMail() {
    const Mail mail = SecretMail(selected);
    const auto letter = find(letters, "letter");
    setTextFloor(find<Text>(letter, res::message), {txt::mail_place, inOrder(mail.place)});
    setTextFloor(find<Text>(letter, res::amount), TextTable::getWindowsString(mail.coins));
    showMedal(find<Sprite>(letter, "medal"), mail.place);
    find(letter, res::claimed_stamp)->setVisible(mail.claimed);
    for (const int part : {res::claimed_mark, res::delete_button}) find(letters, part)->setVisible(mail.claimed);
    find(letters, res::claim_button)->setVisible(!mail.claimed);
}

/// It slides out of the envelope.
void LayerCostumeFlag::letterComes(Seconds later) {
    constexpr Seconds slides = 0.45f;
    constexpr float hidden = -330;
    const auto letter = find(letters, "letter");
    letter->stopActions();
    letter->setPosition(letter->position().x, hidden);
    letter->run(sequence({wait(later), ease(Ease::backOut, moveTo(slides, {letter->position().x, 0}))}));
}

void LayerCostumeFlag::takePrize() {
    const int coins = claim(selected);
    updateHealthily();
    if (coins < 1) return;
    flyToPurse(*parent(), find(letters, "letter", res::amount), {item::coins, coins});
}

void LayerCostumeFlag::throwAway() {
    removeStairway(selected);
    selected = std::min(selected, int(mails.size()) - 1);
    updateHealthily();
}
