// A player's whole evening: from level to level by way of every screen between them, in a hurry, spending what they
// have.
#pragma once

#include <map>
#include <optional>
#include <random>

#include "Books.h"

class Hands;

class Evening {
public:
    Evening(Hands&, Device&);

    /// Plays until so many levels are won or lost, and says how it went; or stops after so many seconds in the middle
    /// of everything, and says nothing: then it goes on with the next call, whatever happened to the game.
    std::string play(int levels, double seconds);

private:
    /// What the player does on a screen, by its name or type.
    static const std::map<std::string, void (Evening::*)()> places;
    /// The place that a node is; empty for most.
    static std::string called(const engine::Node&);

    // ---- on the screens
    void home();
    void anyEvent();
    void expectPlace();
    void buildFarm();
    void nextPlace();
    void factories();
    void factory();
    void orders();
    void harvest();
    void lookAtLives();
    void inbox();
    void freeCoins();
    void manyCoins();
    void ownAd();
    void settings();
    void languages();
    void coinsStore();
    void beforeLevel();
    void chooseBooster(int booster, const std::string& slot);
    void watch();
    std::optional<Item> watchVideo(); // what it pays
    void outOfLives();
    void playOn();
    void stuck();
    void offeredCards();
    void leave();
    void levelLost();
    void levelWon();
    void eggs();
    void hopeForEgg();
    void eggShop();
    void wishWheel();
    void anyPopup();
    void lesson();
    void openChest(const std::string& chest);
    void chest();
    void garden();

    // ---- with the fingers
    static constexpr double look = 0.5; // seconds that a screen takes to come or to go
    bool sometimes(int percent) { return int(chance() % 100) < percent; }
    /// One press; a Mistake when something else takes it.
    void tap(const std::string& node);
    /// As often as a hurried thumb does. Only the first press may count.
    void hammer(const std::string& node);
    /// Takes an item, or coins where there is none, or goes to the coins store. False when it isn't offered.
    bool use(GameItem, const std::string& place);

    void gets(const Item&, Books::Changes&) const;
    void phoneRings();
    void afterFrame();

    Hands& hands;
    Device& device;
    Books books;
    std::mt19937 chance;
    double left = 0;     // seconds to play
    double quiet = 0;    // seconds since a level has ended
    int ended = 0;       // levels, so far
    bool rested = false; // long enough for a life to come back
};
