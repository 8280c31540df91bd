// The game in a process of its own, so that it can be killed like one, and crash without taking the script along.
#pragma once

#include <sys/types.h>

#include <functional>
#include <string>

class GameProcess {
public:
    /// Answers one command; a Mistake it throws reaches whoever asked.
    using Answer = std::function<std::string(const std::string& command)>;

    /// Starts a copy of this process that calls `begin` and then answers with what that gave.
    explicit GameProcess(const std::function<Answer()>& begin);
    GameProcess(const GameProcess&) = delete;
    GameProcess& operator=(const GameProcess&) = delete;
    ~GameProcess() { kill(); }

    std::string ask(const std::string& command);
    /// Lets it end in order; a Mistake when that went wrong.
    void end();
    void kill();

private:
    std::string receive();
    pid_t game = 0;
    int line = -1;
};
