// What the phone's application does around the game, as far as a desktop can: it answers the same questions, and says
// in a plain notice where a video, an advertisement or a purchase would come, which then counts as done.
#pragma once

#include <string_view>

#include "Young/Host.h"
#include "platform/Window.h"

class PracticeShell : public Host {
public:
    explicit PracticeShell(Window& w) : window(w) {}

    void message(int number) override;
    int query(int number) override;
    void event(const std::string& name, const std::string& value) override;
    void openUrl(const std::string& url) override;

private:
    Window& window;
};

/// "market://details?id=" and a plain package name: the only link that the game has to open.
bool isStoreLink(std::string_view url);
