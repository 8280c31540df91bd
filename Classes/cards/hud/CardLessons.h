// What the guide teaches in the first levels, and in those that bring a new card. The table says when there is
// something to see; whether it still has to be explained is decided here.
#pragma once

#include "cards/hud/LevelHud.h"
#include "guide/Guide.h"

/// All three belong to one screen and end with it.
void teachCards(LayerCardTable&, const LayerLevelHud&, LayerGuide&);
