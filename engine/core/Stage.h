// The running game: its scenes, its frames and its life cycle. One for the whole game.
#pragma once

#include <functional>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/core/Node.h"

namespace engine {

class Stage {
public:
    static Stage& get();

    /// The design area that every screen fills: this wide, 720 high.
    Size size() const { return size_; }
    void setSize(Size s) { size_ = s; }
    /// What a window shows, in design points: the stage, and when its shape is another one, more on two sides.
    Rect shownIn(Size window) const;
    /// What is seen there, where no scene goes on.
    void setBorder(NodePtr node) { border = std::move(node); }

    // ---- scenes
    static constexpr Seconds fade = 0.6f;
    /// Shows this scene; the one before fades out meanwhile and then ends. The new one is complete while the old one
    /// still lives, and no touch reaches either during the fade. The first scene appears at once.
    void replace(const NodePtr& scene);
    /// Instead of fading, scenes change behind this: it passes over the screen, and after so long it hides all of it.
    void setCurtain(NodePtr, Seconds closes);
    /// For the curtain: how much of the change has passed. It stays closed until the new scene's pictures are there.
    Seconds changingFor() const;
    /// The scene that runs, the new one during a fade; none before the first.
    Node* scene() const { return running.get(); }
    bool changing() const { return leaving != nullptr; }
    /// Ends its scenes: the end of the game, and of a test.
    void clear();

    // ---- frames
    /// One frame: what other threads brought, input, ticks and actions, what waited for their end, then the store's
    /// commit.
    void frame(Seconds dt);
    void paint(Painter&) const;
    /// Runs something on the game's own thread before the next frame is drawn; may be called from any thread.
    void later(std::function<void()>);
    /// Seconds of play so far: grows with each frame.
    double time() const { return time_; }

private:
    void deliver();
    NodePtr running, leaving, curtain, border;
    Seconds fadeLeft = 0, curtainCloses = 0;
    bool fresh = false; // the frame that follows takes long, as it has made the scene: it costs nothing of the change
    mutable bool open = true;   // the curtain, as all pictures of the new scene are there
    mutable Seconds waited = 0; // for them
    mutable bool blank = true;  // nothing was shown yet
    Size size_{1280, 720};
    double time_ = 0;
    std::mutex lock;
    std::vector<std::function<void()>> brought;
};

} // namespace engine
