// The farm's map, without the map: chapters, the places that are built with stars, and the crops. Rules only; no node.
// The map that players see (FarmLand.h) derives from it, so everybody can ask there.
//
// A build is one step: stars taken, place built, reward credited, factory opened. The map hears placeBuilt, asks
// lastBuild() and plays it.
//
// One chapter is being built, another one may be on view. After its last place a chapter stays on view and keeps its
// numbers until its replay is over.
#pragma once

#include <optional>

#include "farm/model/ChapterTables.h"

class FarmProgress {
public:
    // ---- What it tells (engine::events)
    static constexpr const char* starsChanged = "farm_star_count_changed";
    static constexpr const char* placeBuilt = "farm_place_built"; // see lastBuild
    static constexpr const char* cropsChanged = "farm_crops_changed";
    static constexpr const char* replayEnded = "farm_replay_ended";

    // ---- Stars: one for each won level
    static int stars();
    static void addStars(int by);

    // ---- Chapters, 0 to 4
    static int index(); // the one that is being built; the last one stays it for ever
    /// The one on view.
    static inline int m_index = 0;
    /// The map opens: the chapter that is being built is on view, and a replay that was left is over.
    static void beginVisit();
    /// Brought into range: no further than the one that is being built.
    static void lookAt(int chapter);
    static const farm::Chapter& chapter(int c) { return farm::chapters[c]; }
    static const farm::Chapter& onView() { return farm::chapters[m_index]; }
    static const farm::Chapter& current() { return farm::chapters[index()]; }

    // ---- Places. So many are built; it is also the number of the next one
    static int getMethodLayerLongestIndex(int chapter); // -1: of the chapter on view
    static int getFarmKeepCurrentArchitectureChapterIndex() { return getMethodLayerLongestIndex(index()); }
    static bool completed(int chapter);
    static int getChapterOleExceptCount() { return current().size(); }
    /// What the next place costs; 0 when the whole farm is built.
    static int getBuildPlaceStar();
    static bool canBuild();

    // ---- Building
    struct Build {
        int chapter = 0, place = 0;
        const farm::Checkpoint* reward = nullptr;  // credited already
        FarmFactoryType factory = farm::noFactory; // opened by it
        bool area = false;                         // it was the last place of half a chapter
    };
    /// Builds the next place. False when there is none, or too few stars for it.
    static bool build();
    static const Build& lastBuild() { return last; }
    /// The counters have waited for the last reward: now the player sees it.
    static void rewardSeen();

    // ---- A completed half of a chapter, until the player has seen how it rises once more
    struct Area {
        int chapter = 0, first = 0, end = 0; // places; `end` is the one behind the last
        bool endsChapter() const { return end == farm::chapters[chapter].size(); }
    };
    static const std::optional<Area>& areaToReplay() { return replay; }
    static void replayOver();

    // ---- Counters, which stay with a chapter until its replay is over
    struct Progress {
        int done, all;
    };
    static int shownChapter() { return replay ? replay->chapter : index(); }
    static Progress starProgress(); // of the chapter
    static Progress areaProgress(); // in places
    /// The next one of the chapter; its last one when all are reached.
    static const farm::Checkpoint& nextCheckpoint();

    // ---- Factories of the chapter on view
    /// Number 0 or 1; noFactory where the chapter has none.
    static FarmFactoryType ButterFarmFactoryType(int number) { return onView().factories[number].factory; }
    /// The first factory stands: levels bring farm cash from now on.
    static bool checkOpenHandler();

    // ---- Crops: all fields ripen together, two hours after a harvest
    static constexpr int ripening = 7200, secondStage = 3600; // seconds, from a harvest and before the next
    /// Seconds until the crops are ripe, or -1 when they are.
    static int ForkFarmTime();
    static bool hasField(int chapter, int number); // 0 or 1: whether it is planted
    /// The chapter whose fields a harvest takes: the one on view, or the one before it while nothing grows there yet.
    /// Nothing while no crops are ripe.
    static std::optional<int> harvestChapter();
    struct Harvest {
        int chapter, coins; // credited already
        bool secondField;
    };
    static std::optional<Harvest> harvest();

    // ---- Lessons: which one comes next
    static int ModelingIndex();
    static void EmailGuideIndex(int step);

private:
    static Build last;
    static std::optional<Area> replay;
};
