/*
 * Keeps arrivals in a file of 250 lines of 64 bytes, each either free or holding one. Adding
 * overwrites the first free line and removing blanks it again, so the file doesn't grow once it is
 * made. Nothing is held in memory between calls: each opens the file afresh and locks it until it
 * returns, so that threads and processes take turns.
 */
#include "engine/store/Arrivals.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <sstream>

namespace engine {

namespace {

constexpr size_t length = 64, places = 250; // a line each: its id, key and count, and a full stop behind them

// Id, key and count have room for 59 characters together; a longer line comes out over 64 bytes,
// and add() refuses it. Neither id nor key may hold a space, where read() splits. An empty arrival
// gives "0 ." after two spaces, which read() takes for a free line.
std::string lineOf(const Arrival& one) {
    std::string line = one.id + " " + one.key + " " + std::to_string(one.more) + " .";
    line.resize(std::max(line.size(), length - 1), ' ');
    return line + "\n";
}

/// Empty where nothing stands, or nothing whole.
Arrival read(const std::string& line) {
    Arrival one{.safe = true};
    std::string end;
    std::istringstream words(line);
    // Without the full stop, a count of 120 cut off after 12 would pass for whole.
    const bool whole = words >> one.id >> one.key >> one.more >> end && end == "." && one.more > 0;
    return whole ? one : Arrival();
}

/// The file, for nobody else as long as this lives.
class Opened {
public:
    // Where opening fails, reads come back empty and writes false, so callers needn't ask.
    explicit Opened(const std::string& path, int how = 0) : file(::open(path.c_str(), O_RDWR | O_CLOEXEC | how, 0600)) {
        if (file >= 0) flock(file, LOCK_EX);
    }
    Opened(const Opened&) = delete;
    Opened& operator=(const Opened&) = delete;
    ~Opened() {
        if (file >= 0) ::close(file);
    }

    std::string line(size_t place) const {
        std::string text(length, ' ');
        return pread(file, text.data(), length, at(place)) == ssize_t(length) ? text : std::string();
    }
    bool write(size_t place, const std::string& text) const {
        return pwrite(file, text.data(), text.size(), at(place)) == ssize_t(text.size());
    }
    bool sync() const { return fsync(file) == 0; }
    bool isWhole() const {
        struct stat about {};
        return fstat(file, &about) == 0 && about.st_size >= at(places);
    }

private:
    static off_t at(size_t place) { return off_t(place * length); }
    int file;
};

} // namespace

void Arrivals::prepare() const {
    const Opened opened(file, O_CREAT);
    if (opened.isWhole()) return;
    // Writes just the lines that can't be read in full: a file left half made is completed, and
    // what it holds already stays.
    for (size_t place = 0; place < places; place++)
        if (opened.line(place).empty() && !opened.write(place, lineOf({}))) break;
    opened.sync();
    const int folder = ::open(std::filesystem::path(file).parent_path().c_str(), O_RDONLY | O_CLOEXEC);
    if (folder < 0) return;
    fsync(folder); // it knows the file's name
    ::close(folder);
}

bool Arrivals::add(const Arrival& one) const {
    const std::string line = lineOf(one);
    if (line.size() != length) return false;
    // Must be done before the lock below is taken: flock() holds off a second opening even in the
    // same process, so the two would wait for ever.
    prepare();
    const Opened opened(file);
    for (size_t place = 0; place < places; place++)
        if (read(opened.line(place)).id.empty()) return opened.write(place, line) && opened.sync();
    return false;
}

// In the order of the lines, not of arrival, since add() fills gaps.
std::vector<Arrival> Arrivals::all() const {
    std::vector<Arrival> found;
    const Opened opened(file);
    for (size_t place = 0; place < places; place++)
        if (Arrival one = read(opened.line(place)); !one.id.empty()) found.push_back(std::move(one));
    return found;
}

void Arrivals::remove(const std::vector<std::string>& ids) const {
    const Opened opened(file);
    for (size_t place = 0; place < places; place++)
        if (std::ranges::find(ids, read(opened.line(place)).id) != ids.end()) opened.write(place, lineOf({}));
    opened.sync();
}

} // namespace engine
