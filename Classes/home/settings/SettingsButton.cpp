#include "home/settings/SettingsButton.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/ui/Button.h"
#include "made/names/parts.h"
#include "made/names/settings.h"
#include "shell/Find.h"
#include "shell/Parts.h"

using namespace engine;

void NodeComputationalTwiceButton::setRootWell(const NodePtr& root, Node& itsParent) {
    root->setScale(1.25f);
    timeline = nodeRunActual(root, PartName(res::settings_layout), 0, 0, false);
    itsParent.add(shared_from_this());
    find<Button>(root, res::settings_button)->onPress([this] {
        playSoundHelp(sounds::confirm);
        if (parts().settings) parts().settings(*parent(), false);
    });
    on("mail_changed", [this] { updateHealthily(); });
    updateHealthily();
}

void NodeComputationalTwiceButton::updateHealthily() {
    const bool mail = parts().unreadMail && parts().unreadMail() > 0;
    if (mail)
        timeline->play(1, 200, true);
    else
        timeline->hold(0);
}
