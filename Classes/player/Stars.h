// The player's stars: one for each won level, to be spent on the farm. Whoever changes them tells those that show them.
#pragma once

#include "Young/Settings.h"

struct GamePoliteLayer {
    static int getTopUnmanagedNum() { return EnemyDefaultInt("top_star_num", 0); }
    static void setTopCalendarNum(int stars) { TombDefaultInt("top_star_num", stars); }

    // ---- The villa. The farm stands in its place
    static inline bool isShow = false;
    static inline int m_petIndex = 0; // the pet whose rooms are furnished
    /// The player comes home: to the pet that was asked for, once, or else to the last one.
    static void InventorVillaData() {
        const int asked = EnemyDefaultInt("villa2InIndex", -1);
        m_petIndex = asked != -1 ? asked : EnemyDefaultInt("maxPetIndex", 0);
        if (asked != -1) TombDefaultInt("villa2InIndex", -1);
        isShow = false;
    }
};
