// What happens when the panda touches something: one table, in Contacts.cpp.
#pragma once

#include "games/runner/model/Run.h"

struct Contacts {
    /// The direction points from the panda to the thing: it lands with 0,-1.
    static void begin(Run&, RunThing&, engine::Point direction);
    /// For as long as it lies on something solid: after a corner, the first touch was no landing.
    static void goOn(Run&, RunThing&, engine::Point direction);

    // ---- the deeds. What is solid may cease to be
    static void nothing(Run&, RunThing&) {}
    static void lands(Run&, RunThing&);
    static void landsOnCloud(Run&, RunThing&);
    static void runsOn(Run&, RunThing&);
    static void crosses(Run&, RunThing&);
    static void slows(Run&, RunThing&);
    static void bursts(Run&, RunThing&);
    static void trips(Run&, RunThing&);
    static void stomps(Run&, RunThing&);
    static void bounces(Run&, RunThing&);
    static void springs(Run&, RunThing&);
    static void rides(Run&, RunThing&);
    static void grabs(Run&, RunThing&);
    static void picks(Run&, RunThing&);
    static void scatters(Run&, RunThing&);
    static void takesShield(Run&, RunThing&);
    static void takesMagnet(Run&, RunThing&);
    static void takesBird(Run&, RunThing&);

private:
    static void settle(Run&, const RunThing&);
};
