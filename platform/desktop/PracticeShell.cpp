#include "platform/desktop/PracticeShell.h"

#include <SDL.h>

#include <regex>

#include "engine/core/Log.h"
#include "made/Languages.h"
#include "shell/Bridge.h"

using engine::format;
using engine::log;

namespace {

int systemLanguage() {
    const std::unique_ptr<SDL_Locale, void (*)(void*)> wanted(SDL_GetPreferredLocales(), SDL_free);
    if (!wanted || !wanted->language) return 0;
    return languages::forLocale(wanted->language + std::string(wanted->country ? "_" : "") +
                                (wanted->country ? wanted->country : ""));
}

} // namespace

void PracticeShell::message(int number) {
    const int product = number - messages::purchase;
    if (product > 0 && product < 100) {
        window.say(format("Product %d would be sold here. It is yours.", product));
        return reports::itemBought(product);
    }
    switch (number) {
        case messages::video:
            window.say("A video would play here.");
            return reports::videoWatched();
        case messages::interstitial:
            return window.say("An advertisement would come here.");
        case messages::rate:
            return window.say("The shop would ask for a rating here.");
        default:
            log("shell: message %d", number);
    }
}

int PracticeShell::query(int number) {
    switch (number) {
        case queries::screenShape:
            return window.ratio();
        case queries::language:
            return systemLanguage();
        default:
            return -1;
    }
}

void PracticeShell::event(const std::string& name, const std::string& value) {
    log("event: %s %s", name.c_str(), value.c_str());
}

void PracticeShell::openUrl(const std::string& url) {
    if (!isStoreLink(url)) return log("shell: not a store link: %s", url.c_str());
    if (SDL_OpenURL(url.c_str())) log("shell: nothing here opens %s", url.c_str());
}

bool isStoreLink(std::string_view url) {
    static const std::regex link(R"(market://details\?id=[A-Za-z]\w*(\.[A-Za-z]\w*)+)");
    return std::regex_match(url.begin(), url.end(), link);
}
