// The star tournament is watched, and won in levels.
#include "../Evening.h"

namespace {

const EndHabit lastStars{
    {.event = FeatureId::tournament,
     .stored = {"tournament_end_stars \"174*90*80*54*46*42*28*25*23*19*14*14*11*11*11*9*8*6*6*5*5*4*4*3*3*3*2*1*1*1\"",
                "tournament_user_star 89"},
     .comes = {"level 60 tests/scripts/levels/coins.json", "level 60", "wait 2"},
     .takes = {"play"},
     .inLevel = true}};

} // namespace
