#include "platform/desktop/PracticeShell.h"

#include <SDL.h>

#include <regex>

#include "engine/core/Log.h"
#include "made/Languages.h"

using engine::format;
using engine::log;

namespace {

constexpr int advertisement = 3, video = 8, rating = 30, firstSale = 62, lastSale = 146, productOfSale = -50;
constexpr int ratio = 1, language = 3;

int systemLanguage() {
    const std::unique_ptr<SDL_Locale, void (*)(void*)> wanted(SDL_GetPreferredLocales(), SDL_free);
    if (!wanted || !wanted->language) return 0;
    return languages::forLocale(wanted->language + std::string(wanted->country ? "_" : "") +
                                (wanted->country ? wanted->country : ""));
}

} // namespace

void PracticeShell::message(int number) {
    if (number == advertisement) {
        window.say("An advertisement would come here.");
    } else if (number == rating) {
        window.say("The shop would ask for a rating here.");
    } else if (number == video) {
        window.say("A video would play here.");
        reports::videoWatched();
    } else if (number >= firstSale && number <= lastSale) {
        const int product = number + productOfSale;
        window.say(format("Product %d would be sold here. It is yours.", product));
        reports::itemBought(product);
    } else {
        log("shell: message %d", number);
    }
}

int PracticeShell::query(int number) {
    switch (number) {
        case ratio:
            return window.ratio();
        case language:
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
