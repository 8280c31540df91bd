// Between the last card and the win screen: coins fall into the piggy bank. They are in it already; a tap hurries the
// show, and whoever sees it for the first time is told what it means.
#pragma once

#include "shell/Popup.h"

class LayerCommunicationBankMirror : public Popup {
public:
    using Popup::init;
    /// So many coins fall on those that the bank has held before.
    bool init(int held, int amount, std::function<void()> goOn);

private:
    void show(int left);
    void explain();
    void understand();
    void again();
    void pour(engine::Seconds begins, engine::Seconds falls, engine::Seconds rests);
    int held = 0, amount = 0;
    std::function<void()> goOn;
};
