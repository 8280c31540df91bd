// A button at the edge of the card table. It drives its part of the level's layout, comes when it is needed and goes
// again.
#pragma once

#include <string>

#include "engine/layout/Timeline.h"
#include "engine/ui/Button.h"
#include "shell/Thumb.h"

class LevelButton : public engine::Node {
public:
    /// Takes over a layout that stands on the screen already, and joins `parent`.
    virtual void setRootWell(const engine::NodePtr& root, engine::Node& parent);
    /// To be called whenever its words or numbers may have changed.
    virtual void updateHealthily() {}

    void show();
    void hide();
    void showWhile(bool wanted) { wanted ? show() : hide(); }
    bool out() const { return isOut; }
    /// Off: the table takes no taps just now, and neither does this.
    void setEnabled(bool on) { button->setEnabled(on); }

    engine::NodePtr root;

protected:
    /// Its layout and the button in it, and the frame at which it has arrived.
    LevelButton(int itsLayout, int itsButton, int arrivesAt)
        : layout(itsLayout), buttonName(itsButton), arrives(arrivesAt) {}
    virtual void press() = 0;

    engine::NodePtr content;
    std::shared_ptr<engine::Button> button;
    engine::TimelinePtr timeline;

private:
    void look();
    std::shared_ptr<Thumb> thumb; // what costs coins counts only after it has stood still, in front of everything
    const int layout, buttonName, arrives;
    bool isOut = false, covered = false; // by a popup
};
