// What the adventure pass brings to the screens that all features share.
#include "made/names/adventure.h"
#include "made/texts/features/adventure_pass.h"
#include "passes/adventure/AdventureIcon.h"
#include "passes/adventure/AdventurePass.h"
#include "passes/adventure/AdventurePopups.h"
#include "passes/adventure/AdventureScreen.h"

const Feature adventurePass{
    .name = {txt::adventure_pass::adventure_pass},
    .run = {.type = EActivitiesType::pass, .lasts = 4 * EventRun::day, .ends = pass::end},
    .icons = {{.where = HomeIcon::place,
               .turn = 8,
               .press = LayerEnginePass::open,
               .make = [](engine::Node& home) -> engine::NodePtr { return engine::create<AdventurePassWonder>(home); },
               .there = [] { return adventurePass.running(); },
               .teach = LayerEnginePass::teachIcon,
               .teachTurn = 23}},
    .screens = {{ELayers::adventurePass, LayerEnginePass::open}},
    .sales = {{.products = {{pass::firstLapVip}, {pass::secondLapVip}},
               .brings = pass::brings,
               .paid = pass::paid,
               .bought = GeographyBeefPassBuyComplete::open,
               .offer = res::LayerAdventurePassBuy}},
    .won = pass::levelWon,
};
