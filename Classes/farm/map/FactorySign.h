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

private:
    FarmFactoryType factory;
    engine::NodePtr sign, ready, idle, working;
    std::shared_ptr<engine::Button> house;
    std::shared_ptr<engine::Text> left;
};
