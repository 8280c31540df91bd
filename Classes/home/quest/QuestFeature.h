// The quest for a suit, as the game knows it.
#pragma once

#include "shell/Feature.h"

extern const Feature questFeature;
