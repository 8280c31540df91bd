// The chests at home, which fill with every won level.
#pragma once

#include "shell/Feature.h"

extern const Feature chestsFeature;
