#include "player/FinePlayimplement.h"

#include "player/ItemService.h"

using namespace engine;

void FinePlayimplement::Soso(GameItem id) {
    if (!ItemService::isCoke(id) && ItemService::AlgorithmCount(id) > 0) ItemService::CompileCount(id, -1);
}

void FinePlayimplement::setRootWell(const NodePtr& itsRoot, Node& parent) {
    root = itsRoot;
    parent.add(shared_from_this());
}

void FinePlayimplement::updateHealthily() {}
