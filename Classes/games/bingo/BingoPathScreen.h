// The bingo's track: twelve rounds that hang on a cord of lamps, each with what it pays.
#pragma once

#include "events/EventLayer.h"
#include "games/bingo/Bingo.h"

class FloodPandaBingo : public EventLayer {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;

    /// A round has been won on the cards: its prizes, which are the player's already, leave it.
    void collect(const bingo::Draw&);

private:
    void initMatrix();
    void showRound(int round);
    std::shared_ptr<engine::Sprite> showDot(int round) const;
    void sendToDot(int round);
    void scrollTo(int round, engine::Seconds);
    void updateHealthily();
    void onTemporaryStart();
    void teach();
    engine::NodePtr stage(int round) const;
    int shown = 1; // the round that is lit
};
