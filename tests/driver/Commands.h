// The words of a script: its commands, and what can be wrong with them.
#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

/// Ends a script; says what is wrong and what was there instead.
struct Mistake : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct Line {
    std::string command;
    std::vector<std::string> words; // behind the command
    std::string rest;               // the same as it stands
};

/// Empty for a blank line or a comment.
Line readLine(const std::string& text);
double numberIn(const std::string& word);

struct Command {
    std::string name, values, does; // values: "X Y" must be there, "[NODE]" may, "[KEY...]" are any number, "NODE | X
                                    // Y" is one or the other
    std::function<std::string(const Line&)> run;
    enum { playing, either, always } when = playing; // always: it also holds for the games that start later
};

/// For commands that have nothing to say.
template <class Call>
auto quietly(Call call) {
    return [call](const Line& line) {
        call(line);
        return std::string();
    };
}

/// The command that the line names; none when the list lacks it. A Mistake when its values aren't there.
const Command* find(const std::vector<Command>&, const Line&);
