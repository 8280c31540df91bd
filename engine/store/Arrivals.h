// What others bring at any time: a purchase, a watched video. It is on the disk when add() returns, whether the game
// runs, stands still, hasn't opened its store yet or has quit. The file takes all its room when it is made, so that a
// full disk refuses nothing.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Arrival {
    std::string id;  // no two have the same
    std::string key; // whose count grows
    int more = 0;
    bool safe = false; // on the disk
};

class Arrivals {
public:
    explicit Arrivals(std::string path) : file(std::move(path)) {}

    /// Makes the file, where there is none yet.
    void prepare() const;
    /// False when it couldn't be written, or 250 others wait already.
    bool add(const Arrival&) const;
    std::vector<Arrival> all() const;
    /// The store has them now.
    void remove(const std::vector<std::string>& ids) const;

private:
    std::string file;
};

} // namespace engine
