// The map of the farm's lands: how far each of the five is built, and the way there. A sixth one is to come.
#pragma once

#include "engine/ui/Button.h"
#include "shell/Popup.h"

class OpaqueLayerView : public Popup {
public:
    bool init() override;
    /// The land before this one is complete: the pin jumps over.
    void leadTo(int newChapter);

private:
    ButtonPtr land(int chapter) const;
    void show(int chapter);
    void choose(int chapter);
    void travel(int chapter);
    void tell(int chapter, Words why);
};
