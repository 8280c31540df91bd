#include "games/runner/model/RunPlayer.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int foresight = 90, early = 6; // frames; a finger may come this much too early

void frame(Run& run) {
    for (int i = 0; i < RunPlayer::stepsAFrame; i++) run.moveOn();
}

/// The same run as the player sees it: nothing beyond the edges of the screen.
Run seen(const Run& run) {
    Run view = run;
    view.news = nullptr;
    view.places.clear();
    std::erase_if(view.things, [&](const RunThing& thing) {
        return thing.gone || thing.x - thing.halfWidth > run.scroll + run.screenWidth || thing.right() < run.at() - 300;
    });
    return view;
}

/// How a plan ends: 1 alive as far as one can see, less when it needs a second move right after landing, 0 lost.
float outcome(Run run, float sight, int press, int release, int swipe, int depth) {
    constexpr int enough = 45; // frames in which there will be time for another move
    int landings = run.landings, landed = -1, frames = 0;
    Run landing = run;
    const int bananas = run.bananas;
    const bool shielded = run.shieldLeft() > 0;
    for (; frames < foresight && run.at() < sight - 30 && !run.over(); frames++) {
        if (frames == press) run.press();
        if (frames == release) run.release();
        if (frames == swipe) run.swipeDown();
        const float before = run.shieldLeft();
        frame(run);
        if (shielded && before > 0.1f && run.shieldLeft() <= 0) return 0.5f;
        if (depth > 0 && run.landings != landings && run.onFeet() && frames > press) {
            landings = run.landings;
            landed = frames;
            landing = run;
        }
    }
    const float picked = float(run.bananas - bananas) * 0.006f;
    if (run.state != Run::down) return 1 + picked;
    if (landed < 0) return 0;
    if (frames - landed > enough) return 0.93f + picked / 2;
    float best = 0;
    for (const int wait : {2, 7, 12, 18, 25, 33})
        for (const int hold : {3, 40})
            if (best < 0.9f)
                best = std::max(best, 0.93f * std::min(1.f, outcome(landing, sight, wait, wait + hold, -1, depth - 1)));
    return best + (best > 0 ? picked / 2 : 0);
}

} // namespace

/// Of a plan; roughly, when it isn't worth as much as what they have in mind already.
float RunPlayer::worth(const Run& from, const Plan& plan, float least) const {
    constexpr float close = 0.03f;
    const auto [down, up, swiped] = plan;
    const float best = outcome(from, sight, down, up, swiped, 1);
    if (best <= 0.1f || best < least - close || (down < 0 && up < 0 && swiped < 0)) return best;
    float sum = best;
    const bool tap = swiped < 0 && (down < 0 || up - down < 5);  // one movement of the finger, else two that err apart
    const int far = habits.slip > 0 ? 5 : 2, near = far / 2 + 1; // they know their own finger
    const auto moved = [](int when, int late) { return when < 0 ? when : std::max(0, when + late); };
    const std::pair<int, int> errors[] = {
        {-far, -far}, {tap ? -near : -far, tap ? -near : far}, {tap ? near : far, tap ? near : -far}, {far, far}};
    for (const auto& [first, second] : errors) {
        const int later = down < 0 ? first : second;
        sum += outcome(from, sight, moved(down, first), moved(up, later), moved(swiped, later), 1);
    }
    return sum / 5;
}

void RunPlayer::will(int when, Act what) {
    const float late = std::uniform_real_distribution<float>(-habits.slip, habits.slip)(random);
    when = std::max(now, when + int(std::lround(late * 60)));
    if (!acts.empty()) when = std::max(when, acts.back().frame + 2);
    acts.push_back({when, what});
}

void RunPlayer::think(const Run& run) {
    Run soon = seen(run);
    sight = run.scroll + run.screenWidth;
    const int delay = int(std::lround(habits.delay * 60)) - early;
    for (int when = now; when < now + delay; when++) { // what the finger is about to do anyway
        for (const auto& one : acts)
            if (one.frame == when) act(soon, one.act);
        frame(soon);
    }
    if (soon.over()) return;
    if (soon.touching && soon.onFeet()) return will(now + delay + early, release);
    Plan best;
    float most = worth(soon, best, 0) + 0.004f;
    const auto weigh = [&](const Plan& plan, float effort) {
        const float value = worth(soon, plan, most + effort) - effort;
        if (value <= most) return;
        most = value;
        best = plan;
    };
    if (soon.touching) {
        for (int wait = early; wait < 80; wait += 3) weigh({-1, wait, -1}, float(wait) * 0.0005f);
    } else {
        for (int wait = early; wait < 54; wait += 3) {
            weigh({wait, wait + 3, -1}, 0.004f);
            if (habits.onlyTaps) continue;
            for (const int hold : {28, 45, 70}) weigh({wait, wait + hold, -1}, 0.01f + float(hold) * 0.0004f);
            if (wait < 36 && soon.onFeet())
                for (const int later : {12, 22}) weigh({wait, wait + 3, wait + later}, 0.008f);
            if (!soon.onFeet()) weigh({-1, -1, wait}, 0.006f);
        }
    }
    const int start = now + delay, soonEnough = early + 3;
    const int begins = std::max({best.press, best.press < 0 ? best.release : -1, best.press < 0 ? best.swipe : -1});
    thinks = now + std::clamp(begins < 0 ? 6 : begins - soonEnough, 3, 9); // until then nothing is to be done
    if (best.press >= 0 && best.press < soonEnough) {
        will(start + best.press, press);
        if (best.release - best.press < early + 30) will(start + best.release, release);
        if (best.swipe >= 0) will(start + best.swipe, swipe);
    } else if (best.press < 0 && best.release >= 0 && best.release < soonEnough) {
        will(start + best.release, release);
    } else if (best.press < 0 && best.swipe >= 0 && best.swipe < soonEnough) {
        will(start + best.swipe, swipe);
    }
}

RunPlayer::Act RunPlayer::next(const Run& run) {
    const int settled = now + int(std::lround(habits.delay * 60)) - early;
    Act act = nothing;
    if (!acts.empty() && acts.front().frame <= now) {
        act = acts.front().act;
        acts.erase(acts.begin());
    } else if (now >= thinks && (acts.empty() || acts.back().frame < settled)) {
        think(run);
    }
    now++;
    return act;
}

void RunPlayer::act(Run& run, Act what) {
    if (what == press) run.press();
    if (what == release) run.release();
    if (what == swipe) run.swipeDown();
}
