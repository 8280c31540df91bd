#include "games/runner/RunLayer.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/core/Stage.h"
#include "engine/ui/Touch.h"
#include "engine/ui/Widgets.h"
#include "games/runner/RunLand.h"
#include "games/runner/RunLessons.h"
#include "games/runner/RunPanda.h"
#include "games/runner/RunThings.h"
#include "games/runner/Runner.h"
#include "made/names/runner.h"
#include "shell/Popup.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

struct Sound {
    RunNews::What what;
    const char* name;
    RunKind by = RunKind::count; // of this thing only
};
// The first that fits is played.
constexpr Sound heard[] = {
    {RunNews::jumps, "quillmoor_dri_summerresort"},
    {RunNews::letsGo, "quillmoor_dri_summerresort"},
    {RunNews::bounces, "quillmoor_woo_authorization"},
    {RunNews::springs, "quillmoor_fre_spirit"},
    {RunNews::stomps, "quillmoor_ham_multi_thread"},
    {RunNews::bursts, "quillmoor_lis_parent"},
    {RunNews::picks, "quillmoor_blo_season"},
    {RunNews::takes, "quillmoor_ite_procedure", RunKind::shield},
    {RunNews::takes, "quillmoor_mod_disk", RunKind::magnet},
    {RunNews::takes, "quillmoor_whi_searching", RunKind::bird},
    {RunNews::grabs, "quillmoor_fin_authentication"},
    {RunNews::shields, "quillmoor_mid_dull"},
    {RunNews::slows, "quillmoor_mul_alive"},
    {RunNews::wakes, "quillmoor_pet_second", RunKind::rolling},
    {RunNews::leaps, "quillmoor_qua_couple"},
    {RunNews::dives, "quillmoor_vis_office"},
    {RunNews::falls, "quillmoor_cla_dataset", RunKind::stump},
    {RunNews::falls, "quillmoor_cla_dataset", RunKind::stone},
    {RunNews::falls, "quillmoor_dis_token"},
    {RunNews::splashes, "quillmoor_uni_daughter"},
};

constexpr const char* countdown = "countdown"; // while it is there, the run waits

} // namespace

DaughterGameRun::~DaughterGameRun() = default;

bool DaughterGameRun::init() {
    level = run::level();
    land = create<LayerFirmwareProperty>(level);
    add(land, -1);
    constexpr float deep = 400;
    const auto earth = create<ColourBox>(Size{float(designWidth), deep}, Colour::hex(0x7a4628), 255);
    earth->setPosition(0, -deep); // a high screen shows what lies below ground and water
    add(earth, -1);
    stage = create<Node>();
    add(stage);
    things = create<LayerLevelGac>();
    stage->add(things);
    panda = create<DullMonkeyDrive>();
    stage->add(panda, 5);
    begin();
    now->scroll = -Run::pace * (Stage::fade + 0.2f); // no touch is heard while the screen changes
    readAhead();
    show();
    if (level == 1 && run::lesson() == run::toJump) after(1, [this] { BreakRunGuide::showNext(*this); });

    TouchListener touches;
    touches.began = [this](const Touch& touch) {
        press(touch.finger);
        return true;
    };
    touches.moved = [this](const Touch& touch) { drag(touch.finger, touch.at - touch.start); };
    touches.ended = touches.cancelled = [this](const Touch& touch) { release(touch.finger); };
    listen(std::move(touches));
    everyFrame([this](Seconds dt) { pass(dt); });
    return true;
}

void DaughterGameRun::begin() {
    now = std::make_unique<Run>(RunLevel::read(level), float(designWidth));
    now->news = &news;
}

/// What the level shows later is read now, while the screen changes: nothing comes too late.
void DaughterGameRun::readAhead() {
    for (const auto& names : {LayerLevelGac::pictures(), DullMonkeyDrive::pictures()})
        for (const char* name : names) pictures::find(name);
}

// ---- The finger

void DaughterGameRun::press(int finger) {
    if (child(countdown) || now->over()) return;
    touchedBy = finger;
    swiped = false;
    now->press();
}

void DaughterGameRun::drag(int finger, Point by) {
    constexpr float down = -50, aside = 30;
    if (finger != touchedBy || swiped || by.y > down || std::abs(by.x) > aside) return;
    swiped = true;
    now->swipeDown();
}

void DaughterGameRun::release(int finger) {
    if (finger != touchedBy) return;
    touchedBy = none;
    now->release();
}

// ---- A frame

void DaughterGameRun::pass(Seconds dt) {
    const auto counting = child(countdown);
    if (hasPopup(*parent())) {
        if (!counting) return;
        countsAgain = true;
        return counting->remove();
    }
    if (counting) return;
    if (std::exchange(countsAgain, false)) return countDown();
    now->pass(dt);
    if (now->bananas != credited) run::addBananas(now->bananas - std::exchange(credited, now->bananas));
    for (const RunNews& one : std::exchange(news, {})) hear(one);
    show();
}

void DaughterGameRun::show() {
    land->show(now->scroll);
    things->show(*now, now->ahead());
    panda->show(*now, now->ahead());
}

void DaughterGameRun::hear(const RunNews& one) {
    constexpr Seconds seen = 0.9f, cheers = 0.8f;
    if (now->over()) BreakRunGuide::close(*this);
    const RunKind by = one.thing < 0 ? RunKind::count : now->things[size_t(one.thing)].kind;
    const auto sound = std::ranges::find_if(heard, [&](const Sound& each) {
        return each.what == one.what && (each.by == RunKind::count || each.by == by);
    });
    if (sound != std::end(heard)) playSoundHelp(sound->name);
    things->hear(*now, one);
    panda->hear(*now, one);

    switch (one.what) {
        case RunNews::jumps:
            return run::practise(run::toJump);
        case RunNews::drops:
            return run::practise(run::toDrop);
        case RunNews::glides:
            return run::practise(run::toGlide);
        case RunNews::lands:
            if (by == RunKind::cloud && run::lesson() != run::toJump) BreakRunGuide::showNext(*this);
            return;
        case RunNews::splashes:
            addGladEffect(*stage, "particles/run_splash.json", {now->x, RunLevel::water + 30}, {0.5f, 0.5f}, 1)
                ->setZ(6);
            [[fallthrough]];
        case RunNews::falls:
            run::way.giveUp();
            shake(10);
            after(seen, [this] { fallen(); });
            return;
        case RunNews::arrives:
            run::win();
            after(cheers, [this] { arrived(); });
            return;
        default:
            return;
    }
}

void DaughterGameRun::shake(float by) {
    const auto to = [](float x, float y) { return moveTo(0.04f, {x, y}); };
    stage->run(sequence({to(by, -by / 2), to(-by, by / 2), to(by / 2, by / 3), to(-by / 3, 0), to(0, 0)}));
}

// ---- Another try

void DaughterGameRun::goOn() {
    const auto lost = std::move(now);
    begin();
    now->goOnAfter(*lost);
    credited = now->bananas;
    news.clear();
    things->clear();
    panda->clear();
    show();
    countDown();
}

void DaughterGameRun::countDown() {
    constexpr Seconds beat = 1, early = 0.06f; // the last count belongs to the show, the run doesn't
    constexpr const char* counts[] = {"quillmoor_saf_piano", "quillmoor_per_berry", "quillmoor_nep_by",
                                      "quillmoor_lak_complain", "quillmoor_fil_park"};
    constexpr int last = 240;
    now->release();
    touchedBy = none;
    const Point ahead{std::max(float(designWidth) / 2, Run::place + 240), 360}; // the panda stays in sight
    const auto numbers = showOneShotLayout(*this, PartName(res::run_countdown), ahead, last, 0);
    numbers->setZ(3);
    numbers->setName(countdown);
    for (int i = 0; i < int(std::size(counts)); i++)
        numbers->after(std::max(beat * float(i) - early, 0.f), [name = counts[i]] { playSoundHelp(name); });
}
