// Plays without knowing how: a script's last guest, who finds what nobody would have tried.
#pragma once

#include <functional>

#include "Device.h"

class Hands;
struct Feature;

/// The same seed plays the same way. Each of its moves stands in the log.
void playLikeAMonkey(Hands&, Device&, double seconds);
/// Opens one screen after the other that a feature has at home, while its event runs, and calls on each.
void openAll(Hands&, Device&, const std::function<void(const Feature&)>& plays);
/// On each of them the event ends while a monkey plays, and while nobody does: it has to say so and close.
void endAllUnderAMonkey(Hands&, Device&, double seconds);
