// The inbox: the letters in a list, and beside it the chosen one with its prize.
#pragma once

#include "engine/ui/ScrollView.h"
#include "home/inbox/Mails.h"
#include "shell/Popup.h"

class NodeAuthorizationItem;

class LayerCostumeFlag : public Popup, public Mails {
public:
    static void open(engine::Node& over) { openPopup<LayerCostumeFlag>(over, 0, "LayerInbox"); }
    bool init() override;
    void FarmerSelected(int index);
    void updateHealthily();

private:
    void fillList();
    void showMail();
    void letterComes(engine::Seconds later);
    void takePrize();
    void throwAway();

    engine::NodePtr letters; // everything that an empty inbox lacks
    std::shared_ptr<engine::ScrollView> list;
    std::vector<std::shared_ptr<NodeAuthorizationItem>> rows;
    int selected = 0;
};
