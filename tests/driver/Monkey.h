// Plays without knowing how: a script's last guest, who finds what nobody would have tried.
#pragma once

#include "Device.h"

class Hands;

/// The same seed plays the same way. Each of its moves stands in the log.
void playLikeAMonkey(Hands&, Device&, double seconds);
/// So long on each screen that a feature has at home, while its event runs.
void openAllLikeAMonkey(Hands&, Device&, double seconds);
