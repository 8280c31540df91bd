// The phone that a script plays on: what is still there when a game has ended or was killed.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "Shared.h"

class Device {
public:
    /// Without a file for the store: a fresh one, gone with the script.
    Device(std::string storeFile, double clock, uint32_t chance, bool window);
    Device(const Device&) = delete;
    Device& operator=(const Device&) = delete;
    ~Device();

    std::string store;
    uint32_t chance;
    const bool window;
    bool blind = false;                           // pictures are drawn, but not kept
    std::map<int, int> answers{{1, 178}, {3, 0}}; // what the shell says to integer queries

    /// The time of day in seconds, the same in the script's process and in the game's.
    double& clock() { return *time; }
    /// So much does the phone show more than that.
    double& ahead() { return *turned; }
    /// How often the phone was started, and since when it runs: its uptime counts from there.
    int starts() { return *started; }
    double runsSince() { return *running; }
    void reboot() {
        ++*started;
        *running = *time;
    }
    /// The last message by which the game has asked for a video, or ordered a product, and hasn't got it yet; or 0.
    int& asked() { return *request; }

    /// What happens is written down at once, so that it is still known after a crash.
    void note(const std::string& line);
    /// What was written since the last call.
    std::string news();

private:
    Shared<double> time, running{*time}, turned{0};
    Shared<int> started{1}, request{0};
    int log;
    long read = 0;
    std::string folder; // of the fresh store
};

/// For as long as this lives, the script has another phone in its hands: a new one, or a copy of the one that it had.
/// Nobody plays when it comes and when it goes.
class OtherPhone {
public:
    OtherPhone(Device&, bool copied);
    OtherPhone(const OtherPhone&) = delete;
    OtherPhone& operator=(const OtherPhone&) = delete;
    ~OtherPhone();

private:
    Device& device;
    const std::string store;
    const double clock;
    const uint32_t chance;
};
