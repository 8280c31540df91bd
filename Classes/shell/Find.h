// Finds the parts of a layout by name, numbered or plain, one name a level:
//
//     find<Text>(panel, res::title_board, "Text")
//
// Never null: where the layout lacks the part, or has something else of that name, this is logged ("... lacks ...") and
// a stand-in that nobody sees takes its place. So a damaged file costs its own picture, never the game. For a part that
// a layout may do without, ask Node::child. Without a name, it is the node itself as another kind: find<Sprite>(panel).
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Node.h"
#include "shell/Names.h"

/// The root of a layout that stands on another one; where its file is damaged, only the place is left.
engine::NodePtr bodyOf(const engine::NodePtr& place);

/// Null where a name of the path leads nowhere, or it begins nowhere.
engine::NodePtr partBelow(engine::NodePtr from, const std::vector<PartName>& path);
void reportMissing(const engine::NodePtr& from, const std::vector<PartName>& path);

template <class T = engine::Node, class... Names>
std::shared_ptr<T> find(const engine::NodePtr& from, const Names&... names) {
    const std::vector<PartName> path{PartName(names)...};
    if (const auto part = std::dynamic_pointer_cast<T>(partBelow(from, path))) return part;
    reportMissing(from, path);
    return engine::create<T>();
}
