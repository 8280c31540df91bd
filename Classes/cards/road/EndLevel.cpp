#include "cards/road/EndLevel.h"

#include "cards/road/MoreCardsVideoPopup.h"
#include "cards/road/QuitPopup.h"
#include "cards/road/QuitTicketsPopup.h"
#include "made/names/road.h"

using Offer = LayerDatagramWaitingroomCard;

void endLevel(engine::Node& over) {
    if (Offer::canModelingAdd3() || Offer::data_aware_healthilyMovie())
        openPopup<Offer>(over, 0, res::LayerDatagramWaitingroomCard);
    else
        confirmQuit(over);
}

void confirmQuit(engine::Node& over) {
    if (PourEveningQuitLevel::shouldFollow())
        openPopup<PourEveningQuitLevel>(over, 0, "LayerConfirmQuitLevel");
    else
        openPopup<FeelQuitLevel>(over, 0, "LayerQuitLevel");
}
