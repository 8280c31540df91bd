// A character or an effect that knows a few movements by name: a layout whose file gives clips.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Node.h"
#include "engine/layout/Timeline.h"

namespace engine {

class Figure : public Node {
public:
    Figure() { figures.push_back(this); }
    ~Figure() override { std::erase(figures, this); }
    /// All that there are: a screen has thousands of nodes, and few of these.
    static const std::vector<Figure*>& all() { return figures; }

    /// One that shows nothing and rests: for what a layout lacks.
    bool init() override;
    bool init(std::string_view file);
    /// Replaces what it does now.
    void play(std::string_view clip, bool loop);
    /// Does this when all before has ended; a looping clip ends with its round.
    void queue(std::string_view clip, bool loop);
    /// Does this now, and then goes on with what it does usually.
    void once(std::string_view clip);
    /// The last clip that it was told to repeat.
    const std::string& usual() const { return repeats; }
    void setSpeed(float factor) { timeline->setSpeed(factor); }
    bool playing() const { return timeline->playing(); }
    bool has(std::string_view clip) const { return timeline->has(clip); }
    Seconds lasts(std::string_view clip) const { return timeline->lasts(clip); }
    /// What was drawn: its parts can be looked up and changed.
    const NodePtr& drawn() const { return body; }

private:
    static inline std::vector<Figure*> figures;
    void next();
    NodePtr body;
    TimelinePtr timeline;
    struct Clip {
        std::string name;
        bool loop;
    };
    std::vector<Clip> waiting;
    std::string repeats;
};

} // namespace engine
