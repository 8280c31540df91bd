// The shell that a script speaks for: answers what it was told to, writes down everything else.
#pragma once

#include "Device.h"
#include "Young/Host.h"

class ScriptedShell : public Host {
public:
    explicit ScriptedShell(Device& d) : device(d) {}

    void message(int number) override {
        device.note("message " + std::to_string(number));
        asked = number;
    }
    int query(int number) override {
        const auto answer = device.answers.find(number);
        return answer == device.answers.end() ? -1 : answer->second;
    }
    void event(const std::string& name, const std::string& value) override {
        device.note("event " + name + " " + value);
    }
    void openUrl(const std::string& url) override { device.note("open " + url); }

    int asked = 0; // the last message

private:
    Device& device;
};
