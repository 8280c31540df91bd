// What the game remembers between two starts: typed values under text keys. Changes show at once; commit() makes all
// that came since the last one safe together, so that a killed game finds either all of a frame's changes or none.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/store/Arrivals.h"

namespace engine {

class Store {
public:
    using Value = std::variant<int, bool, std::string, double>;
    using Values = std::map<std::string, Value, std::less<>>;
    /// Why nothing is remembered just now: another running game holds the file, or the disk takes nothing.
    enum class Trouble { none, alreadyOpen, cantWrite };

    /// The store of the game. In memory only until open().
    static Store& get();

    Store();
    ~Store();
    /// Takes over everything that a file holds, which it creates where there is none. A damaged one is set aside under
    /// another name, with a line in the log: a new one has what it still gives, and for the rest what stood there when
    /// the store last opened well, of which a copy lies beside it. False, with a line in the log, when the file can't
    /// be used at all: then the store stays in memory, and trouble() says why.
    bool open(const std::string& file);
    /// Where the file will lie: from now on, what is brought is safe there.
    void willLieAt(std::string file);
    /// That file; or the same one once more, after it was closed or couldn't be opened.
    bool openAgain() { return open(place); }
    Trouble trouble() const { return trouble_; }
    /// Called at the end of each frame whose changes couldn't be written.
    void onTrouble(std::function<void()> call) { troubled = std::move(call); }
    /// Commits, and lets go of the file.
    void close();

    /// The value under a key, or the default where there is none. A number is read as true when it isn't 0, and the
    /// reverse; a text is never read as a number, nor the reverse.
    int number(std::string_view key, int otherwise = 0) const;
    bool yes(std::string_view key, bool otherwise = false) const;
    std::string text(std::string_view key, std::string_view otherwise = {}) const;
    double real(std::string_view key, double otherwise = 0) const;
    bool has(std::string_view key) const;

    void set(std::string_view key, Value);
    /// From any thread: adds to a count. It is on the disk when this returns, whether the store is open or not, and
    /// however full the disk. It shows from the next commit of the open store on.
    void bring(std::string_view key, int more);
    void erase(std::string_view key);
    /// Forgets everything, also where its file lies unless that is open: tests and the driver.
    void clear();

    /// Called by the stage at the end of each frame; costs nothing when nothing has changed. What can't be written (a
    /// full disk) stays due for the next time.
    void commit();
    const Values& all() const { return values; }

private:
    void write();
    bool save();
    void takeOver(const std::string& copy);
    void findBrought();
    void takeBrought();
    Arrivals arrivals() const { return Arrivals(place + "-arrivals"); }
    struct File;
    std::mutex lock; // for the file and what is brought
    std::vector<Arrival> brought;
    std::vector<std::string> taken; // of these, by their id: in the values, but not yet in the file
    Values values;
    std::set<std::string, std::less<>> changed;
    std::unique_ptr<File> file;
    std::string place;
    Trouble trouble_ = Trouble::none;
    std::function<void()> troubled;
};

} // namespace engine
