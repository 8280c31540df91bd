/*
 * Turns relative names into paths and contents, with one shared set of places behind free
 * functions. Reading asks the replaced contents first, then each search path in the order added,
 * then the root. The recursive lock covers the lookup but not the loading, so a slow file does not
 * hold up other lookups.
 */
#include "engine/files/Files.h"

#include <SDL_rwops.h>

#include <filesystem>
#include <map>
#include <mutex>
#include <vector>

namespace engine::files {

namespace {

struct Places {
    std::string root, writable;
    std::vector<std::string> searched;
    std::map<std::string, std::string, std::less<>> replaced;
};
Places& places() {
    static Places one;
    return one;
}
std::recursive_mutex lock; // pictures and sounds are read on other threads
using Guard = std::lock_guard<std::recursive_mutex>;

// An absolute name drops the folder in front of it. With root "/data" and search path "hd",
// "a.png" becomes "/data/hd/a.png"; with search path "/x" the root is left out and it becomes
// "/x/a.png".
std::string join(const std::string& folder, std::string_view name) {
    if (folder.empty() || name.starts_with('/')) return std::string(name);
    return folder + (folder.ends_with('/') ? "" : "/") + std::string(name);
}

bool isFile(const std::string& path) {
#ifdef __ANDROID__ // inside the package there is only one way to know
    SDL_RWops* opened = SDL_RWFromFile(path.c_str(), "rb");
    return opened && SDL_RWclose(opened) == 0;
#else
    // With an error code nothing is thrown: a path that cannot be looked at counts as no file.
    std::error_code none;
    return std::filesystem::is_regular_file(path, none);
#endif
}

} // namespace

void setRoot(std::string folder) {
    const Guard guard(lock);
    places().root = std::move(folder);
}

void addSearchPath(std::string folder) {
    const Guard guard(lock);
    places().searched.push_back(std::move(folder));
}

void forgetSearchPaths() {
    const Guard guard(lock);
    places().searched.clear();
}

std::string find(std::string_view name) {
    const Guard guard(lock);
    if (name.empty()) return {};
    const auto& [root, writable, searched, replaced] = places();
    for (const auto& folder : searched) {
        if (auto path = join(root, join(folder, name)); isFile(path)) return path;
    }
    auto path = join(root, name);
    return isFile(path) ? path : std::string();
}

void replace(std::string name, std::string content) {
    const Guard guard(lock);
    places().replaced.insert_or_assign(std::move(name), std::move(content));
}

bool replaced(std::string_view name) {
    const Guard guard(lock);
    return places().replaced.contains(name);
}

std::optional<std::string> read(std::string_view name) {
    std::string path;
    {
        const Guard guard(lock);
        const auto& replaced = places().replaced;
        // The content is copied while the lock is held, since another thread may replace it right
        // after.
        if (const auto own = replaced.find(name); own != replaced.end()) return own->second;
        // find() takes the same lock again, which is why it has to be a recursive one.
        path = find(name);
    }
    if (path.empty()) return {};
    size_t length = 0;
    const std::unique_ptr<void, void (*)(void*)> bytes(SDL_LoadFile(path.c_str(), &length), SDL_free);
    if (!bytes) return {};
    // The length is passed along so that zero bytes inside a picture or sound do not end the
    // string early.
    return std::string(static_cast<const char*>(bytes.get()), length);
}

bool exists(std::string_view name) {
    return replaced(name) || !find(name).empty();
}

std::string writableFolder() {
    return places().writable;
}

void setWritableFolder(std::string folder) {
    places().writable = std::move(folder);
}

} // namespace engine::files
