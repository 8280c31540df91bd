#include "cards/hud/KeyCounter.h"

#include "engine/ui/Text.h"
#include "made/names/hud.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "shell/Find.h"

using namespace engine;

void NodeUIExtraCake::setRootWell(const NodePtr& root, Node& parent, int tables) {
    body = find(root, res::body);
    key = find(body, res::key);
    root->setVisible(tables > 1);
    parent.add(shared_from_this());
}

void NodeUIExtraCake::PolygonKeyCount(int n) {
    find<Text>(body, res::letters)->setString("x" + std::to_string(n));
}

void NodeUIExtraCake::showDefinition(bool keys) {
    find(body, res::lock)->setVisible(!keys);
    for (const int part : {res::key, res::letters}) find(body, part)->setVisible(keys);
}
