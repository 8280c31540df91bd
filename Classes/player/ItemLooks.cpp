// How items look, alone and in frames, and how they fly.
#include "Young/Effects.h"
#include "Young/Random.h"
#include "Young/Sound.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Text.h"
#include "made/names/parts.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "player/ItemService.h"
#include "player/ItemTable.h"
#include "player/Rewards.h"
#include "shell/Feature.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;

namespace {

/// `side` is 1 for a bend to the right, -1 for one to the left.
Point bend(Point from, Point to, float side) {
    const auto part = [] { return float(chance::below(5)) * 0.1f + 0.3f; };
    const Point way = to - from;
    const float x = part(), y = part();
    return from + Point{way.x + x * side * way.y, way.y - y * side * way.x} * 0.5f;
}

/// A frame of the layout `file` around an icon; its light, if it has one, turns.
NodePtr framed(int file, const NodePtr& icon) {
    const std::string name = PartName(file);
    const auto frame = layout::load(name);
    nodeRunActual(frame, name, 0, 120, true);
    const auto content = find(frame, res::content);
    if (icon) find(content, res::body)->add(icon);
    if (const auto light = content->child(PartName(res::light))) light->run(forever(rotateBy(10, 360)));
    return frame;
}

/// The counter of an item that has been credited in this frame shows it when the icon has come there.
void fly(GameItem id, int count, const NodePtr& icon, Node& parent, Point from, float scale, const ActionPtr& way) {
    constexpr int z = 11; // over popups, as coins are
    const auto hold = icon ? holdBack({id, count}) : nullptr;
    playSoundHelp(sounds::itemsFly);
    if (!icon) return;
    icon->setPosition(from);
    icon->setScale(scale);
    icon->run(sequence({way, call([hold] {
                            if (hold) hold->land();
                        }),
                        removeSelf()}));
    parent.add(icon, z);
}

/// The honey badge behind an item's words, always as wide as they are.
struct Badge : Node {
    PicturePtr pill = pictures::find("ui/pill.png");

    void draw(Painter& painter, const Transform& world, const Tint& tint) const override {
        constexpr float larger = 1.2f, ends = 26;
        const Size words = parent()->size() * (1 / larger);
        const Rect box{-ends, (words.height - pill->size.height) / 2, words.width + 2 * ends, pill->size.height};
        painter.picture(*pill, box, world * Transform{larger, 0, 0, larger, 0, 0}, tint);
    }
};

} // namespace

std::string ItemService::amount(GameItem id, int count) {
    const ItemRow* row = itemRow(id);
    return row ? row->words(count) : inTimes(count);
}

NodePtr ItemService::getNode(GameItem id, int count, int dy, bool bitmapLabel) {
    if (id < 0) return create<Node>();
    const ItemRow* row = itemRow(id);
    if (!row) return nullptr;
    const auto icon = layout::load(PartName(row->layout));
    if (id == item::coinBag || id == item::bigCoinBag) {
        find(icon, res::first_picture)->setVisible(id == item::coinBag);
        find(icon, res::second_picture)->setVisible(id == item::bigCoinBag);
    }
    const auto* counted = features::countedBy(id);
    if (const char* picture = counted && counted->picture ? counted->picture() : nullptr)
        find<Sprite>(icon, res::mark)->setPicture(picture);

    const std::string words = amount(id, count);
    const bool inLetters = bitmapLabel && id != item::cash; // which always shows it as text
    const auto text = find<Text>(icon, "Text");
    const auto letters = find<PictureText>(icon, res::letters);
    setTextFloor(text, words);
    text->add(create<Badge>(), -1);
    if (inLetters) letters->setString(words);
    text->setVisible(!words.empty() && !inLetters);
    letters->setVisible(!words.empty() && inLetters);
    for (const NodePtr& one : {NodePtr(text), NodePtr(letters)})
        one->setPosition(one->position() + Point{0, float(dy)});
    return icon;
}

NodePtr ItemService::getCeverNode(GameItem id, int count, int dy, bool showLabel) {
    const auto icon = getNode(id, count, dy, false);
    if (icon && !showLabel) find(icon, "Text")->setVisible(false);
    return framed(res::item_frame, icon);
}

NodePtr ItemService::getSliderRotateLightTokyo(Item reward, int dy, bool bitmapLabel) {
    return framed(res::item_light, getNode(reward.item, reward.count, dy, bitmapLabel));
}

NodePtr ItemService::getSliderRotateLightTokyo(GameItem id, int count, int dy, bool showLabel, bool bitmapLabel,
                                               float scale) {
    const auto icon = getNode(id, count, dy, false);
    if (icon) {
        const auto text = find(icon, "Text"), letters = find(icon, res::letters);
        text->setVisible(showLabel && !bitmapLabel);
        letters->setVisible(bitmapLabel);
        text->setScale(scale);
        letters->setScale(scale);
    }
    return framed(res::item_light, icon);
}

void ItemService::showDisassemblerItemEffect(GameItem id, Node& parent, Point from, Point to, int count, float scale,
                                             bool bitmapLabel) {
    const Point first = SilentlyControlPoint(from, to), second = SilentlyControlPoint(from, to);
    CompileCount(id, count);
    fly(id, count, getNode(id, count, 1, bitmapLabel), parent, from, scale, bezierTo(0.7f, first, second, to));
}

void ItemService::showAddLocalHealthUp(GameItem id, Node& parent, Point from, Point to, int count, float scale,
                                       bool bitmapLabel, bool leftSide) {
    CompileCount(id, count);
    showFlight(id, parent, from, to, count, scale, bitmapLabel, leftSide);
}

void ItemService::showFlight(GameItem id, Node& parent, Point from, Point to, int count, float scale, bool bitmapLabel,
                             bool leftSide) {
    const auto control = leftSide ? getControlTelephoneUp : SilentlyControlPoint;
    const Point first = control(from, to), second = control(from, to);
    const auto icon = getNode(id, count, 1, bitmapLabel);
    if (icon) find(icon, res::letters)->setScale(1.5f);
    fly(id, count, icon, parent, from, scale,
        together({bezierTo(0.8f, first, second, to), sequence({wait(0.6f), scaleTo(0.2f, 0.2f)})}));
}

Point ItemService::SilentlyControlPoint(Point from, Point to) {
    return bend(from, to, 1);
}

Point ItemService::getControlTelephoneUp(Point from, Point to) {
    return bend(from, to, -1);
}
