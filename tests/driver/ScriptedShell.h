// The shell that a script speaks for: answers what it was told to, writes down everything else.
#pragma once

#include "Device.h"
#include "Young/Host.h"
#include "shell/Bridge.h"
#include "shell/Purchases.h"

class ScriptedShell : public Host {
public:
    explicit ScriptedShell(Device& d) : device(d) {}

    void message(int number) override {
        device.note("message " + std::to_string(number));
        const bool orders = number > messages::purchase && number <= messages::purchase + lastProduct;
        if (orders || number == messages::video) device.asked() = number;
    }
    int query(int number) override {
        const auto answer = device.answers.find(number);
        return answer == device.answers.end() ? -1 : answer->second;
    }
    void event(const std::string& name, const std::string& value) override {
        device.note("event " + name + " " + value);
    }
    void openUrl(const std::string& url) override { device.note("open " + url); }

private:
    Device& device;
};
