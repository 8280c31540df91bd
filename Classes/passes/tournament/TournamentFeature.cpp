// What the star tournament brings to the screens that all features share.
#include "made/texts/mail.h"
#include "passes/tournament/Tournament.h"
#include "passes/tournament/TournamentScreen.h"

namespace {

int badge() {
    return Tournament::hasPlace() ? Tournament::MethodUserCurrentRank() + 1 : 0;
}

bool offerStart(engine::Node& home) {
    return Tournament::HoorayShow() && openPopup<LayerDifficultStart>(home, 0, "LayerTournamentStart");
}

} // namespace

const Feature tournament{
    .name = {txt::star_tournament},
    .sign = "tournament",
    .run = {.type = EActivitiesType::tournament,
            .lasts = Tournament::lasts,
            .rests = Tournament::lasts,
            .begins = Tournament::reset,
            .due = Tournament::ManifestReset},
    .icons = {{.turn = 1, .press = PurposeTournamentQualifier::open, .badge = badge, .sways = HomeIcon::never}},
    .screens = {{ELayers::starTournament, PurposeTournamentQualifier::open}},
    .offers = {{.turn = 32, .when = HomeOffer::afterLevel, .show = offerStart}},
    .won = [](const WonLevel& level) { Tournament::addMedianStars(level.stars); },
};
