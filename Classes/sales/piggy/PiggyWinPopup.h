// Between the last card and the win screen: coins fall into the piggy bank. They are in it already; a tap hurries the
// show, and whoever sees it for the first time is told what it means.
#pragma once

#include "shell/Popup.h"

class LayerCommunicationBankMirror : public Popup {
public:
    using Popup::init;
    bool init(int amount, std::function<void()> goOn);

private:
    void explain();
    void understand();
    void again();
    void pour(engine::Seconds begins, engine::Seconds all);
    int amount = 0;
    std::function<void()> goOn;
};
