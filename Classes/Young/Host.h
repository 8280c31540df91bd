// The application that the game lives in: on a phone a thin Java shell, on the desktop a practice one. It owns what
// needs a shop, an advertiser or a statistician. The game calls it here; what it reports back comes through the
// functions below.
#pragma once

#include <string>

class Host {
public:
    virtual ~Host() = default;

    /// Something to do, by number: show a video (8), start the purchase of a product (51 to 149) ...
    virtual void message(int number) = 0;
    /// Something to know, by number: the screen's shape (1), the language (3) ... -1 where there is no answer.
    virtual int query(int number) = 0;
    virtual void event(const std::string& name, const std::string& value) = 0;
    virtual void openUrl(const std::string& url) = 0;

    /// Before any is set: a host that does nothing and knows nothing.
    static Host& get();
    static void set(Host*); // null: again none
};

// From the host, on any thread. The game hears of it in its next frame; a purchase is safe at once.
namespace reports {
void videoWatched();
void videoStatus(int status);
void offerwallStatus(int status);
void itemBought(int product);
void showOurBigAd();
} // namespace reports
