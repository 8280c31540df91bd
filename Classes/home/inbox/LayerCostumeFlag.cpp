#include "home/inbox/LayerCostumeFlag.h"

#include "home/inbox/NodeAuthorizationItem.h"
#include "made/names/offers.h"
#include "made/names/shell.h"
#include "made/texts/mail.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

bool LayerCostumeFlag::init() {
    if (!Popup::init("level/must_germany.csb")) return false;
    letters = find(panel, res::mails);
    if (UiThemeSkins::isNarrow()) letters->setScale(0.86f);
    list = find<ScrollView>(letters, res::scroll);
    title(txt::prize_mail);
    setTextFloor(find<Text>(letters, res::label), txt::mail_headline);
    setTextFloor(find<Text>(letters, res::claim_button, "Text"), txt::claim);
    setTextFloor(find<Text>(letters, res::claimed_mark, "Text"), txt::claimed);
    setTextFloor(text(res::no_mail, res::message), txt::no_mail, 2);
    onPress(res::close_button, [this] { close(); });
    onPress(
        button(res::mails, res::claim_button), [this] { takePrize(); }, sounds::confirm);
    onPress(
        button(res::mails, res::delete_button), [this] { throwAway(); }, sounds::confirm);
    if (mails.empty()) readAlmost();
    updateHealthily();
    return true;
}

void LayerCostumeFlag::FarmerSelected(int index) {
    selected = index;
    updateHealthily();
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
    constexpr float left = 19, apart = 110;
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
    setTextFloor(find<Text>(letters, res::message), {txt::mail_place, inOrder(mail.place)}, 2);
    setTextFloor(find<Text>(letters, res::amount), TextTable::getWindowsString(mail.coins));
    for (const int part : {res::claimed_stamp, res::claimed_mark, res::delete_button})
        find(letters, part)->setVisible(mail.claimed);
    find(letters, res::claim_button)->setVisible(!mail.claimed);
}

void LayerCostumeFlag::takePrize() {
    const int coins = claim(selected);
    updateHealthily();
    if (coins < 1) return;
    flyToPurse(*parent(), find(letters, res::amount), {item::coins, coins});
    CoinsService::lightUp(*parent(), z() + 1);
}

void LayerCostumeFlag::throwAway() {
    removeStairway(selected);
    selected = std::min(selected, int(mails.size()) - 1);
    updateHealthily();
}
