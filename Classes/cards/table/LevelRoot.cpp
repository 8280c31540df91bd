/*
 * Builds the level's screen in layers, from the land up to the guide, and steers what follows the
 * last card. The table reports each happening to `hear`. A win is recorded in `won` and starts the
 * show; when that is over, the features may put up their screens one after another, and then the
 * win screen takes `won`. A loss is only posted as an event, which the scene answers.
 */
#include "cards/table/LevelRoot.h"

#include "Young/Effects.h"
#include "cards/hud/CardLessons.h"
#include "cards/road/WinPopup.h"
#include "cards/table/Surroundings.h"
#include "engine/core/Events.h"
#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Particles.h"
#include "made/names/cards.h"
#include "shell/Show.h"

using namespace engine;

namespace {

constexpr int levelsEach = 7, lands = 42;

// What the wind carries through the land, which is another one of seven every time.
const char* airOf(int level) {
    constexpr const char* airs[] = {
        "air/leaves.plist", "air/leaves.plist",  "air/leaves.plist", "air/snow.plist",
        "air/sand.plist",   "air/foliage.plist", "air/petals.plist",
    };
    // Level 30 is in group 4 and gets the sand; with level 294, group 42, the lands start over at
    // 0.
    return airs[level / levelsEach % lands % int(std::size(airs))];
}

} // namespace

NodePtr landOf(int level) {
    if (level < levelsEach) return backdrop("advice/passport6.jpg", "land/bamboos.csb");
    constexpr const char* alive[] = {
        "land/lakes.csb",  "land/bamboos.csb", "land/beach.csb",    "land/snows.csb",
        "land/canyon.csb", "land/autumn.csb",  "land/blossoms.csb",
    };
    constexpr Colour lights[] = {
        {255, 220, 176}, {255, 255, 255}, {255, 246, 228}, {255, 255, 255}, {226, 168, 208}, {92, 116, 188},
    };
    // Seven scenes and six lights share no factor, so 42 lands pair each scene with each entry of
    // `lights` once. Level 30 gives land 4: passport104.jpg, the canyon and the fifth light.
    const int land = level / levelsEach % lands;
    return backdrop(format("advice/passport%d.jpg", land + 100), alive[land % std::size(alive)],
                    lights[land % std::size(lights)]);
}

bool LayerLevelRoot::init(LevelData level, int levelNumber) {
    const Size screen = Stage::get().size();
    const Point middle{screen.width / 2, screen.height / 2};

    const auto land = landOf(levelNumber);
    add(land, landZ);
    const auto air = create<Particles>(airOf(levelNumber));
    air->setPosition(middle.x, screen.height + 30);
    add(air, landZ);

    table = create<LayerCardTable>(std::move(level), levelNumber, std::make_shared<Surroundings>());
    table->setPosition(middle);
    if (screen.width >= 1280) table->setScale(1.13f);
    table->ground = land;
    // The table itself is named as the listening node, so `hear` is called for as long as the
    // table exists.
    table->tell(table, [this](const Happening& h) { hear(h); });
    add(table, tableZ, "LayerCardTable");

    const auto hud = create<LayerLevelHud>(table);
    add(hud, hudZ, "LayerLevelHud");
    const auto guide = create<LayerGuide>();
    add(guide, guideZ, "LayerGuide");
    teachCards(*table, *hud, *guide);
    return true;
}

void LayerLevelRoot::hear(const Happening& happening) {
    switch (happening.what) {
        case What::wins:
            won = recordWin(table->rules());
            closeQuestions();
            Show::begin(*this);
            break;
        case What::winOver:
            hurried = Show::end(*this);
            showFeatures(0);
            break;
        case What::lost:
            events::post("show_lose");
            break;
        default:
            break;
    }
}

/// Whether the player wants to leave, or more cards: the last ones may have been on their way by themselves.
void LayerLevelRoot::closeQuestions() {
    const auto around = find(shared_from_this(), "LayerLevelHud")->children();
    for (const auto& each : around)
        if (const auto popup = std::dynamic_pointer_cast<Popup>(each)) popup->close();
}

// Goes on until a feature hands back a screen, then stops; that screen has got a callback that
// resumes with the next id. If feature 2 shows something, its callback calls `showFeatures(3)`.
// Past the last id the win screen opens.
void LayerLevelRoot::showFeatures(int from) {
    for (int id = from; id < int(FeatureId::count); id++) {
        const auto show = features::get(FeatureId(id)).afterLastCard;
        const auto screen = show ? show(won, [this, id] { showFeatures(id + 1); }) : nullptr;
        if (!screen) continue;
        // After a feature's screen, the win screen is no longer finished at once.
        hurried = false;
        return add(screen, resultZ);
    }
    YippeeWinLayer();
}

// Moves `won` away, so it has to come last: the features read it until then.
void LayerLevelRoot::YippeeWinLayer() {
    const auto name = PartName(res::LayerLevelWin);
    if (const auto screen = openPopup<LayerLevelWin>(*this, resultZ, name, std::move(won))) {
        screen->updateHealthily();
        if (hurried) Show::finish(*screen);
    }
}
