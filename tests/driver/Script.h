// Runs a script line by line: keeps the device, and starts, ends and kills the game on it.
#pragma once

#include <memory>
#include <optional>

#include "Device.h"
#include "GameProcess.h"
#include "Hands.h"

class Script {
public:
    explicit Script(Device&);

    /// Carries out one line and gives what it has to say. A Mistake ends the script.
    std::string run(const std::string& line);
    /// The game that is still there ends in order.
    void finish();
    /// Every command with its values and what it does.
    std::string help() const;

private:
    void start();
    std::string play(const Command&, const std::string& line);
    std::string evening(int levels, int kills);
    void visits(const std::string& event, int kills);
    // ---- Ends.cpp
    enum class Leaves { inTime, late, killed };
    void ends(const std::string& event);
    void end(const Telling&);
    std::vector<int> owned(const Telling&, Leaves);
    void expect(const std::string& text, bool there) const;

    Device& device;
    Hands player;
    std::unique_ptr<GameProcess> game;
    std::vector<Command> own;
    std::string last; // what the last command had to say
};
