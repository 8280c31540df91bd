// Reads along in thirty languages, whichever screen a script opens: what fits in English can shrink to nothing in
// Khmer.
#pragma once

#include <set>
#include <string>

#include "engine/ui/Text.h"

class Reader {
public:
    /// A Mistake names the first text that another language would have to write too small to be read.
    void read(const engine::Node& screen);

private:
    std::set<std::string> done;
};
