// The sign over a factory on the map: idle, at work with the time that is left, or ready.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "farm/model/FarmTables.h"

class FactorySign {
public:
    /// Takes over a sign and the factory's own button in a chapter's layout; both open it.
    FactorySign(const engine::NodePtr& sign, const std::shared_ptr<engine::Button>& house, FarmFactoryType,
                const std::function<void(FarmFactoryType)>& open);

    void show(bool);
    void refresh(); // once a second
    /// It slides down its house instead of passing below the hub's upper buttons.
    void keepInSight();
    const std::shared_ptr<engine::Button>& button() const { return bubble; }

private:
    FarmFactoryType factory;
    engine::NodePtr sign, ready, idle, working;
    std::shared_ptr<engine::Button> bubble, house;
    engine::Point onRoof;
    std::shared_ptr<engine::Text> left;
};
