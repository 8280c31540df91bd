// The farm behind the hub: every won level brings a star, and stars build it.
#pragma once

#include "shell/Feature.h"

extern const Feature farmFeature;
