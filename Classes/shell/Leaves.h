// From scene to scene: a wave of leaves closes over the old one, and rolls on over the new one. To the right on the way
// to a level, to the left on the way home. Where much is read meanwhile, the panda looks out of them.
//
// Some events are places of their own on the home screen, where one stays for a while: the merge board, the panda's
// homes. The wave passes there, too (PopupStyle::place).
#pragma once

#include "engine/core/Node.h"

class Leaves : public engine::Node {
public:
    enum class Way { onwards, home };
    /// From now on scenes change behind it.
    static void hang();
    /// A wave over what stands on a scene. It stays closed until the new screen is ready.
    static std::shared_ptr<Leaves> pass(engine::Node& scene, Way);
    /// It has closed over the old screen.
    bool hasClosed() const;
    void letSee() { ready = true; }

    bool init() override;
    void paint(engine::Painter&, const engine::Transform& parent, const engine::Tint&) const override;

private:
    engine::Seconds changingFor() const;
    void lookOut(engine::Seconds changing) const;

    engine::NodePtr panda;
    bool ownTime = false;
    mutable bool ready = false, looked = false; // what comes home has been drawn once, below the leaves
    engine::Seconds passed = 0;
    Way way = Way::onwards;
    mutable double shutSince = 0; // seconds of play
};
