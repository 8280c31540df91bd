// The whole game as a phone runs it: SDL's activity starts it on a thread of its own, and what phone and player do
// comes from others.
#include <GLES3/gl3.h>
#include <SDL.h>

#include <array>
#include <future>
#include <semaphore>

#include "JavaMachine.h"
#include "engine/core/Node.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/store/Store.h"
#include "shell/Purchases.h"

using namespace engine;

namespace {

void push(SDL_Event e) {
    SDL_PushEvent(&e);
}
void window(Uint8 what) {
    SDL_Event e{SDL_WINDOWEVENT};
    e.window.event = what;
    push(e);
}
void touch(Uint32 what, Point at) {
    SDL_Event e{what};
    const Rect shown = Stage::get().shownIn({1024, 768}); // SDL's screen when there is none
    e.tfinger.x = (at.x - shown.x) / shown.width;
    e.tfinger.y = 1 - (at.y - shown.y) / shown.height;
    push(e);
}
void press(SDL_Keycode code) {
    SDL_Event e{SDL_KEYDOWN};
    e.key.keysym.sym = code;
    push(e);
}

constexpr std::chrono::seconds patience{60};

/// Asks between two frames, until it is so. False when the game stands still, or it never is.
bool soon(const std::function<bool()>& asked) {
    const auto last = std::chrono::steady_clock::now() + patience;
    while (std::chrono::steady_clock::now() < last) {
        const auto answer = std::make_shared<std::promise<bool>>();
        auto given = answer->get_future();
        Stage::get().later([=] { answer->set_value(asked()); });
        if (given.wait_until(last) == std::future_status::ready && given.get()) return true;
    }
    return false;
}
void once(const std::function<void()>& does) {
    EXPECT_TRUE(soon([&] { return does(), true; }));
}

NodePtr find(const Node& from, std::string_view name) {
    if (const auto found = from.child(name)) return found;
    for (const auto& child : from.children())
        if (const auto found = find(*child, name)) return found;
    return nullptr;
}
NodePtr seen(const char* name) {
    const Node* const scene = Stage::get().scene();
    return scene && !Stage::get().changing() ? find(*scene, name) : nullptr;
}
bool shows() {
    std::array<uint8_t, 4> pixel{};
    glReadPixels(300, 300, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
    return pixel[0] + pixel[1] + pixel[2] > 0;
}

/// The game, until the phone ends it.
struct Played {
    std::counting_semaphore<> left{0};
    std::future<int> ends = std::async(std::launch::async, [] { return SDL_main(0, nullptr); });

    /// The player goes to another application; the game knows it when this returns.
    void leave() {
        once([this] { Stage::get().scene()->on("game_left", [this] { left.release(); }); });
        window(SDL_WINDOWEVENT_MINIMIZED);
        EXPECT_TRUE(left.try_acquire_for(patience));
    }
    ~Played() {
        push({SDL_QUIT});
        EXPECT_EQ(ends.get(), 0);
    }
};

} // namespace

TEST(PhoneTest, ThePlayerPlaysLeavesAndComesBack) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    setenv("XDG_DATA_HOME", ownFolder().c_str(), 1);
    ASSERT_TRUE(java(Application::plays));
    loadGame();
    std::filesystem::current_path(RESOURCES); // as in the package: names alone lead there
    double left = 0;
    {
        Played game;
        ASSERT_TRUE(soon([] { return seen("card_0") && shows(); })) << "the first level is dealt";
        once([] {
            EXPECT_EQ(SDL_GetWindowFlags(SDL_GL_GetCurrentWindow()) & (SDL_WINDOW_FULLSCREEN | SDL_WINDOW_RESIZABLE),
                      Uint32(SDL_WINDOW_FULLSCREEN));
        });
        game.leave();
        window(SDL_WINDOWEVENT_RESTORED);
        ASSERT_TRUE(soon(shows)) << "it goes on by itself";

        once([] { // the phone takes the context away, and gives a new one
            SDL_Window* const shown = SDL_GL_GetCurrentWindow();
            SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
            SDL_GL_MakeCurrent(shown, SDL_GL_CreateContext(shown));
            push({SDL_RENDER_DEVICE_RESET});
        });
        ASSERT_TRUE(soon(shows)) << "the pictures are back";

        once([] {
            EXPECT_EQ(Store::get().number("functor_index"), 6) << "a German phone";
            Store::get().set("card_level", 3);
        });
        game.leave();
        left = Stage::get().time();
    }
    EXPECT_EQ(Stage::get().time(), left) << "there is nothing to draw on";
    EXPECT_TRUE(std::filesystem::exists(ownFolder() + "/cards/store.db"));

    const Played again; // in the same process
    Point button;
    ASSERT_TRUE(soon([&] {
        const auto settings = seen("settings_button");
        if (settings) button = settings->worldPosition();
        return bool(settings);
    }));
    touch(SDL_FINGERDOWN, button);
    touch(SDL_FINGERUP, button);
    EXPECT_TRUE(soon([] { return bool(seen("LayerSetting")); }));
    EXPECT_TRUE(soon([] { return press(SDLK_AC_BACK), !seen("LayerSetting"); }));

    // After a new installation the shop reports what was paid for before, and nobody knows what was ordered.
    const jclass application = java()->FindClass("org/cocos2dx/cpp/Game");
    const auto bought = java()->GetStaticMethodID(application, "notifyItemBought", "(I)V");
    for (int product = firstProduct; product <= lastProduct; product++)
        java()->CallStaticVoidMethod(application, bought, product);
    once([] {
        for (int second = 0; second < 30; second++) Stage::get().frame(1);
        // (One without a price waits for a later game.)
        for (int product = firstProduct; product <= lastProduct; product++)
            EXPECT_FALSE(isItemChant(product) && centsOf(product)) << product;
    });
    std::filesystem::remove_all(ownFolder());
}
