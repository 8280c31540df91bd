/*
 * Turns a stage of growth into what a field's plants, animals, stake and sign show. The
 * constructor ties these to nodes of the chapter's layout; then show jumps to a stage, become
 * plays one step towards it, and plant plays the rise from bare land. They share the current
 * stage, by which become knows whether there is anything to play. The ripe sign and the tappable
 * area over the plants are switched together.
 */
#include "farm/map/CropField.h"

#include "Young/Effects.h"
#include "Young/Random.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Button.h"
#include "farm/model/FarmProgress.h"
#include "made/names/farm_map.h"
#include "made/names/parts.h"
#include "shell/Find.h"

using namespace engine;

CropField::Stage CropField::stage(int secondsLeft) {
    // 0 seconds left isn't ripe yet; a negative count is.
    if (secondsLeft < 0) return Stage::ripe;
    return secondsLeft < FarmProgress::secondStage ? Stage::grown : Stage::young;
}

std::string CropField::picture(int crop) {
    static constexpr const char* names[] = {"hers", "earth",   "subtype", "uml",  "auditorium",
                                            "dbms", "theatre", "path",    "than", "graph"};
    // Callers number crops as chapter * 2 + field, so field 1 of chapter 3 is 7, "path". Numbers
    // beyond the ends take the nearest one: 12 gives the picture of 9.
    return std::string("review/backup/attr_") + names[std::clamp(crop, 0, 9)] + ".png";
}

CropField::CropField(const NodePtr& place, int crop, std::function<void()> harvest) {
    // Counts from 1 until a number is missing, so a gap in the layout's numbering would leave out
    // the plants after it.
    for (int n = 1; const auto plant = place->child<Figure>(series(res::farm_plant, n)); n++) plants.push_back(plant);
    guests = find(place, "guests");
    stake = find(place, "stake");
    const auto ripe = find(place, res::ripe_sign);
    sign = nodeRunActual(ripe, PartName(res::ripe_sign_layout), 0, 0, false);
    const auto button = find<Button>(bodyOf(ripe), res::button);
    find<Sprite>(button, "icon")->setPicture(picture(crop));
    // The sign gets a copy, since the next line moves the handler away.
    button->onPress(harvest);
    addField(*place, std::move(harvest));
}

/// All of it, not only the sign: whoever sees ripe wheat taps the wheat.
void CropField::addField(Node& place, std::function<void()> harvest) {
    constexpr float around = 40, behindSign = 150;
    // Without plants there is no button, which is why showSign checks for it.
    if (plants.empty()) return;
    // The box around all plants: with x from 100 to 500 the button is 480 wide and its middle is
    // at 300.
    Point least = plants[0]->position(), most = least;
    for (const auto& plant : plants) {
        const Point at = plant->position();
        least = {std::min(least.x, at.x), std::min(least.y, at.y)};
        most = {std::max(most.x, at.x), std::max(most.y, at.y)};
    }
    field = create<Button>();
    field->setSize({most.x - least.x + 2 * around, most.y - least.y + 2 * around});
    field->setPosition((least + most) * 0.5f);
    field->onPress(std::move(harvest));
    place.add(field, behindSign);
}

void CropField::showSign(bool on) {
    if (field) field->setVisible(on);
    sign->play(on ? "ripe" : "hidden", on);
}

void CropField::show(Stage stage) {
    static constexpr const char* looks[] = {"bare", "sprouts", "green", "ripe"};
    now = stage;
    // A fade begun by plant may still run, or may have left the animals transparent; bare land
    // would then look empty.
    guests->stopActions();
    guests->setOpacity(255);
    guests->setVisible(stage == Stage::bare);
    stake->setVisible(stage != Stage::bare);
    for (const auto& plant : plants) plant->play(looks[int(stage)], false);
    showSign(stage == Stage::ripe);
}

void CropField::become(Stage stage) {
    if (stage == now) return;
    static constexpr const char* ways[] = {"", "cut", "grows", "ripens"};
    // These changes have no animation of their own. Young to ripe is 3 > 1 + 1 and is shown at
    // once; ripe to young is 1 > 3 + 1, which is false, so it plays "cut".
    if (stage == Stage::bare || now == Stage::bare || int(stage) > int(now) + 1) return show(stage);
    now = stage;
    for (const auto& plant : plants) plant->play(ways[int(stage)], false);
    showSign(stage == Stage::ripe);
}

Seconds CropField::plant() {
    show(Stage::bare);
    // Set before the rows have risen, so that a become(ripe) in the meantime returns at once
    // instead of cutting in.
    now = Stage::ripe;
    guests->run(sequence({fadeOut(0.3f), hide()}));
    stake->setScale(0);
    stake->run(sequence({engine::show(), ease(Ease::backOut, scaleTo(0.4f, 1))}));
    Seconds start = 1 / 6.f;
    for (size_t i = 0; i < plants.size(); i++) {
        // A plant more than 1 higher than the one before begins a new row, 0.1 s later. Heights 0,
        // 0 and 40 start at 0.17, 0.17 and 0.27 s, and the whole takes 0.6 s.
        if (i > 0 && plants[i]->position().y > plants[i - 1]->position().y + 1) start += 0.1f;
        plants[i]->after(start, [plant = plants[i].get()] { plant->play("planted", false); });
    }
    const Seconds all = start + 1 / 3.f;
    if (!plants.empty()) plants.back()->after(all, [this] { showSign(true); });
    return all;
}

void CropField::sway(double time) {
    for (const auto& plant : plants) {
        const Point at = plant->position();
        const float gust = std::sin(float(time) * 0.7f - at.x * 0.003f); // now stronger, now weaker
        // The gust lies between -1 and 1, so the plants lean by at most 0.5 to 4.5 and the wind
        // never dies down. Their positions shift the phase, which makes waves run over the field.
        plant->setSkew((2.5f + 2 * gust) * std::sin(float(time) * 2.1f - at.x * 0.012f - at.y * 0.008f), 0);
    }
}

std::vector<Point> CropField::some(int count) const {
    std::vector<Point> all;
    // The numbers count from 1 and must not exceed the number of plants, as each becomes an index
    // by n - 1.
    for (const int n : GetScheme(count, int(plants.size()) + 1)) {
        all.push_back(plants[size_t(n - 1)]->worldPosition());
    }
    return all;
}
