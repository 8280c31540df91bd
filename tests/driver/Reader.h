// Reads along in thirty languages, whichever screen a script opens: what fits in English can shrink to nothing in
// Khmer, or hang into the line below it. Where a script is played in another language, it reads that one, with the
// numbers and names that code puts between the words.
#pragma once

#include <array>
#include <set>
#include <string>
#include <vector>

#include "engine/ui/Text.h"

class Reader {
public:
    /// Looks at the texts that rest, as they are drawn. A Mistake names the first one that somebody can't read.
    void read(const engine::Node& screen);

private:
    struct Seen {
        const engine::Text* text;
        engine::Transform parent; // on the screen
    };
    static void find(const engine::Node&, const engine::Transform& parent, std::vector<Seen>& all);
    void measure(const Seen&);
    void compare(const Seen& one, const Seen& beside);

    std::array<std::vector<Seen>, 2> before; // at the last two looks
    std::set<std::string> done;
};
