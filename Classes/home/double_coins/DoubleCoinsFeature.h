// While won levels pay twice, its timer stands at the foot of the home screen.
#pragma once

#include "shell/Feature.h"

extern const Feature levelCoins;
