// The treasure express: the ring of prizes with its light, and below it the train that is loaded with them.
#pragma once

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "games/express/TreasureExpress.h"

class LayerAgeSidebysideExpress : public EventLayer {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    /// Shows what was on the train that has been paid for, and lets it leave.
    static void thank(engine::Node& scene, const Product& train);
    bool init() override;

private:
    void fitToTablet();
    void light(int slot);
    void updateHealthily();
    void showWagons();
    void showButtons();
    void press();
    void loadAnew();
    void spin(const express::Spin&);
    void ReviewMove(int slot, int left);
    void stop(int slot);
    void trainCreation();
    void teach();

    engine::NodePtr slot(int which) const;
    engine::NodePtr wagon(int which) const;
    std::shared_ptr<engine::Figure> train;
    double heard = 0; // the light's last step
};
