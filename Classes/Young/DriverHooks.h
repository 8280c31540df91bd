// Commands that a part of the game adds to tests/drive, which plays the game from a script. Where the part is at home:
//
//     const DriverHook table("table", "", "the cards as they lie", [](const auto&) { return describe(table); });
#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

class DriverHook {
public:
    using Words = std::vector<std::string>;
    /// Gets the words behind the command and gives what it has to say. Throws a std::runtime_error that tells what is
    /// wrong with them.
    using Run = std::function<std::string(const Words&)>;
    /// playing: works in a running game. always: before the start too; then it holds for every game of the script.
    enum When { playing, always };

    DriverHook(std::string name, std::string values, std::string does, Run, When = playing);
    static const std::vector<const DriverHook*>& all();

    const std::string name, values, does;
    const Run run;
    const When when;
};
