// The game's table of contents: which part brings what.
#include "cards/LevelData.h"
#include "cards/table/LevelScene.h"
#include "events/RewardShow.h"
#include "farm/Farm.h"
#include "games/bingo/Bingo.h"
#include "games/boxes/OpenBox.h"
#include "games/climb/ShellClimb.h"
#include "games/dream/DreamDash.h"
#include "games/eggs/EggSmash.h"
#include "games/express/TreasureExpress.h"
#include "games/jackpot/Jackpot.h"
#include "games/jigsaw/Jigsaw.h"
#include "games/journey/Journey.h"
#include "games/maze/PandaMaze.h"
#include "games/pair/MagicPair.h"
#include "games/race/CarRace.h"
#include "games/rooms/PandaRooms.h"
#include "games/rooms/SweetHome.h"
#include "games/roulette/SuperRoulette.h"
#include "games/runner/Runner.h"
#include "games/santa/Santa.h"
#include "games/snow/SnowmanIsland.h"
#include "games/town/DiceTown.h"
#include "games/treasure_wheel/TreasureWheel.h"
#include "games/wheel/WishWheel.h"
#include "home/HomeScene.h"
#include "home/chests/ChestFeature.h"
#include "home/daily/GardenPopup.h"
#include "home/double_coins/DoubleCoinsFeature.h"
#include "home/free_coins/FreeCoinsIcon.h"
#include "home/inbox/MailPopup.h"
#include "home/quest/QuestFeature.h"
#include "home/rating/RatingPopup.h"
#include "home/settings/SettingsPopup.h"
#include "home/video_offer/VideoOfferPopup.h"
#include "merge/Merge.h"
#include "passes/adventure/AdventurePass.h"
#include "passes/farm_pass/FarmPass.h"
#include "passes/month/MonthlyQuest.h"
#include "passes/tournament/Tournament.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "sales/flowers/FlowerSale.h"
#include "sales/magical/MagicalSale.h"
#include "sales/offers/RotatingSale.h"
#include "sales/offers/WelcomePackPopup.h"
#include "sales/piggy/PiggyBank.h"
#include "sales/wonder/WonderDeals.h"
#include "shell/Feature.h"
#include "shell/Parts.h"
#include "shop/Delivery.h"
#include "shop/ShopPopup.h"

namespace {

// Asked every second before a level, so it is read only once.
std::vector<int> boosterCost() {
    static int number = 0;
    static std::vector<int> cost;
    if (number != LevelData::level()) {
        number = LevelData::level();
        const auto level = LevelData::readLevelSubset(number);
        cost = level ? level->boosterCost : std::vector<int>();
    }
    return cost;
}

} // namespace

const Parts& parts() {
    static constexpr Parts all{
        .level = LevelData::level,
        .lastLevel = LevelData::last,
        .boosterCost = boosterCost,
        .levelScene = SceneLevel::createScene,
        .homeScene = SceneHome::createScene,
        .give = ItemService::CompileCount,
        .showWon = [](engine::Node& scene, const std::vector<Item>& goods) { showRewards(scene, goods); },
        .bringHome = bringHome,
        .coinsStore = LayerStoreCoins::open,
        .handOverPurchases = SceneBase::checkEnumItem,
        .settings = LayerEquivalentMultidimensional::open,
        .inbox = LayerCostumeFlag::open,
        .unreadMail = Mails::getUnreadMailTruck,
    };
    return all;
}

const FeatureTable& featureTable() {
    // clang-format off
    static const FeatureTable table{
        {FeatureId::farm, &farmFeature},
        {FeatureId::freeCoins, &freeCoins},
        {FeatureId::doubleReward, &doubleReward},
        {FeatureId::rateUs, &rateUs},
        {FeatureId::levelCoins, &levelCoins},
        {FeatureId::quest, &questFeature},
        {FeatureId::eggSmash, &eggSmash},
        {FeatureId::pandaMaze, &pandaMaze},
        {FeatureId::wishWheel, &wishWheel},
        {FeatureId::treasureExpress, &treasureExpress},
        {FeatureId::openBox, &openBox},
        {FeatureId::treasureWheel, &treasureWheel},
        {FeatureId::roulette, &superRoulette},
        {FeatureId::magicPair, &magicPair},
        {FeatureId::runner, &runner},
        {FeatureId::merge, &mergeBoard},
        {FeatureId::shellClimb, &shellClimb},
        {FeatureId::carRace, &carRace},
        {FeatureId::jackpot, &jackpotEvent},
        {FeatureId::monopoly, &diceTown},
        {FeatureId::jigsaw, &jigsaw},
        {FeatureId::bingo, &pandaBingo},
        {FeatureId::snowman, &snowmanIsland},
        {FeatureId::santa, &santaClimb},
        {FeatureId::decorateHome, &decorateHome},
        {FeatureId::pandaHome, &pandaHome},
        {FeatureId::journey, &longJourney},
        {FeatureId::dreamBoard, &dreamDash},
        {FeatureId::chests, &chestsFeature},
        {FeatureId::dailyReward, &dailyFeature},
        {FeatureId::pass, &adventurePass},
        {FeatureId::rewardPass, &farmPass},
        {FeatureId::monthlyQuest, &monthlyQuest},
        {FeatureId::tournament, &tournament},
        {FeatureId::piggyBank, &piggyBank},
        {FeatureId::magicalSale, &magicalSale},
        {FeatureId::wonderDeals, &wonderDeals},
        {FeatureId::welcomePack, &welcomePackFeature},
        {FeatureId::rotatingSale, &rotatingSale},
        {FeatureId::flowerSale, &flowerSale},
    };
    // clang-format on
    return table;
}
