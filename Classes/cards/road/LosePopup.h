// A lost level: what it brought all the same, and another try.
#pragma once

#include "cards/model/CardTable.h"
#include "shell/Popup.h"

class LayerLose : public Popup {
public:
    /// Settles the loss, too: one dialog for an attempt.
    bool init(const CardTable&);

private:
    void leave();
    void retry();
};
