#include "shell/Find.h"

#include "engine/core/Log.h"

using namespace engine;

NodePtr bodyOf(const NodePtr& place) {
    return place->children().empty() ? place : place->children().front();
}

NodePtr partBelow(NodePtr from, const std::vector<PartName>& path) {
    for (const auto& name : path) {
        if (from) from = from->child(name);
    }
    return from;
}

void reportMissing(const NodePtr& from, const std::vector<PartName>& path) {
    std::string where, part;
    for (const Node* n = from.get(); n; n = n->parent()) {
        if (!n->name().empty()) where = n->name() + (where.empty() ? "" : " > ") + where;
    }
    for (const auto& name : path) part += (part.empty() ? "" : " > ") + name;
    log("%s lacks %s, or it is of another kind", where.c_str(), part.c_str());
}
