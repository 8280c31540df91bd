// The jigsaw's board: a picture in its frame, the die that brings its pieces, and the chests that wait on the way.
#pragma once

#include "events/EventLayer.h"
#include "events/board/Die.h"
#include "games/jigsaw/Jigsaw.h"

class LayerSerializationAeroplane : public EventLayer {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;

private:
    void fitToTablet();
    void updateHealthily();
    void showPage(int picture);
    void showBar(int picture, int found);
    void showInside(int chest);
    engine::NodePtr addPiece(int picture, int piece);
    engine::Point placeOf(int picture, int piece) const;

    void press();
    void roll();
    void find(const puzzle::Throw&);
    void openChest(const puzzle::Throw&);
    void goOn();
    void layNext();
    void openShop();
    void teach();

    std::shared_ptr<Die> die;
    int page = 0, laid = 0; // the picture on view, and the one that is being laid there
};
