#include "engine/store/Store.h"

#include <sqlite3.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/core/Log.h"

namespace engine {

namespace {

/// What doesn't fit stops at the end that it passes; what is no number at all is 0.
int whole(double number) {
    return std::isnan(number) ? 0 : int(std::clamp(number, -2147483648.0, 2147483647.0));
}

// Every commit goes to the log beside the file (WAL) without waiting for the disk: a killed process loses nothing of
// it, and a power cut at most the last moments, never half a frame. Only one game at a time may hold the file.
constexpr const char* preparation = R"(
    PRAGMA locking_mode = EXCLUSIVE;
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = NORMAL;
    CREATE TABLE IF NOT EXISTS remembered(key TEXT PRIMARY KEY, value, is_yes_no INTEGER) WITHOUT ROWID;
)";

/// Whether the file itself is at fault, rather than the phone or another game that holds it.
bool isDamage(int result) {
    constexpr int others[] = {SQLITE_OK,   SQLITE_BUSY, SQLITE_LOCKED, SQLITE_CANTOPEN, SQLITE_READONLY,
                              SQLITE_PERM, SQLITE_FULL, SQLITE_IOERR,  SQLITE_NOMEM};
    return std::ranges::find(others, result & 0xff) == std::end(others);
}

/// What the check has found may be a page that couldn't be read, and why.
int reasonOf(const std::string& fault) {
    constexpr std::string_view why = "error code=";
    const size_t at = fault.find(why);
    const int reason = at == std::string::npos ? 0 : std::atoi(fault.c_str() + at + why.size());
    return reason ? reason : SQLITE_CORRUPT;
}

Store::Trouble troubleOf(int result) {
    const int kind = result & 0xff;
    return kind == SQLITE_BUSY || kind == SQLITE_LOCKED ? Store::Trouble::alreadyOpen : Store::Trouble::cantWrite;
}

/// Moves the file, and the log that belongs to it, to a name that is still free, and says which; empty when it can't.
std::string setAside(const std::string& file) {
    std::string aside = file + ".damaged";
    for (int i = 2; std::filesystem::exists(aside); i++) aside = file + ".damaged" + std::to_string(i);
    std::error_code wrong, none;
    std::filesystem::rename(file, aside, wrong);
    std::filesystem::rename(file + "-wal", aside + "-wal", none);
    return wrong ? std::string() : aside;
}

/// The header says which programs may write the file, and which may read it: always the same ones, unless a byte is
/// damaged. Then the game could never save again. False when that isn't the reason.
bool mendHeader(const std::string& path) {
    constexpr int newest = 2;
    std::fstream header(path, std::ios::in | std::ios::out | std::ios::binary);
    header.seekg(18);
    const int writes = header.get(), reads = header.get();
    if (writes <= newest || reads > newest) return false;
    header.seekp(18);
    header.put(char(reads));
    return bool(header.flush());
}

/// Of what was brought and stands in the values, until it is crossed out where it waited.
constexpr const char* idsKey = "arrived";

struct Statement {
    sqlite3_stmt* one = nullptr;
    Statement(sqlite3* in, const char* words) { sqlite3_prepare_v2(in, words, -1, &one, nullptr); }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;
    ~Statement() { sqlite3_finalize(one); }

    int step() { return sqlite3_step(one); }
    void bind(int place, std::string_view text) {
        sqlite3_bind_text(one, place, text.data(), int(text.size()), SQLITE_TRANSIENT);
    }
    /// Runs it once, ready for the next time.
    bool run() {
        const bool done = step() == SQLITE_DONE;
        return sqlite3_reset(one) == SQLITE_OK && done;
    }
    std::string text(int column) {
        const auto* letters = reinterpret_cast<const char*>(sqlite3_column_text(one, column));
        return letters ? std::string(letters, size_t(sqlite3_column_bytes(one, column))) : std::string();
    }
    Store::Value value(int column, bool yesNo) {
        switch (sqlite3_column_type(one, column)) {
            case SQLITE_INTEGER:
                return yesNo ? Store::Value(sqlite3_column_int(one, column) != 0)
                             : whole(sqlite3_column_double(one, column));
            case SQLITE_FLOAT:
                return sqlite3_column_double(one, column);
            default:
                return text(column);
        }
    }
};

} // namespace

struct Store::File {
    sqlite3* db = nullptr;
    std::unique_ptr<Statement> put, drop;

    ~File() {
        put.reset();
        drop.reset();
        sqlite3_close(db);
    }

    /// Whatever can be read is found, also in a damaged one.
    int open(const std::string& path, Values& found) {
        if (const int wrong = sqlite3_open(path.c_str(), &db)) return wrong;
        if (const int wrong = sqlite3_exec(db, preparation, nullptr, nullptr, nullptr)) return wrong;
        if (sqlite3_db_readonly(db, "main")) return SQLITE_READONLY;
        const int fault = check(), unread = read(found);
        if (fault || unread) return fault ? fault : unread;
        put = std::make_unique<Statement>(db, "REPLACE INTO remembered VALUES(?, ?, ?)");
        drop = std::make_unique<Statement>(db, "DELETE FROM remembered WHERE key = ?");
        return SQLITE_OK;
    }

    int check() {
        Statement check(db, "PRAGMA quick_check(1)");
        if (check.step() != SQLITE_ROW) return sqlite3_errcode(db);
        const std::string fault = check.text(0);
        return fault == "ok" ? SQLITE_OK : reasonOf(fault);
    }

    /// From the first key up to a damaged place, and then from the last one down to it.
    int read(Values& found) {
        int wrong = SQLITE_OK;
        for (const char* order : {"ASC", "DESC"}) {
            Statement all(db, format("SELECT key, value, is_yes_no FROM remembered ORDER BY key %s", order).c_str());
            while (all.step() == SQLITE_ROW)
                found.insert_or_assign(all.text(0), all.value(1, sqlite3_column_int(all.one, 2) != 0));
            wrong = sqlite3_errcode(db);
            if (wrong == SQLITE_DONE) return SQLITE_OK;
        }
        return wrong;
    }

    /// The copy that was there stays until this one is whole. The start doesn't wait for the disk: as long as the file
    /// itself is sound, nobody needs it.
    void copyTo(const std::string& path) {
        const std::string half = path + ".half";
        std::error_code none;
        std::filesystem::remove(half, none);
        say("PRAGMA synchronous = OFF");
        Statement copy(db, "VACUUM INTO ?");
        copy.bind(1, half);
        const bool whole = copy.step() == SQLITE_DONE;
        say("PRAGMA synchronous = NORMAL");
        if (whole)
            std::filesystem::rename(half, path, none);
        else
            std::filesystem::remove(half, none);
    }

    bool write(std::string_view key, const Value& value) {
        put->bind(1, key);
        if (const auto* number = std::get_if<int>(&value)) sqlite3_bind_int(put->one, 2, *number);
        if (const auto* yes = std::get_if<bool>(&value)) sqlite3_bind_int(put->one, 2, *yes);
        if (const auto* text = std::get_if<std::string>(&value)) put->bind(2, *text);
        if (const auto* real = std::get_if<double>(&value)) sqlite3_bind_double(put->one, 2, *real);
        sqlite3_bind_int(put->one, 3, std::holds_alternative<bool>(value));
        return put->run();
    }
    bool erase(std::string_view key) {
        drop->bind(1, key);
        return drop->run();
    }
    bool say(const char* words) { return sqlite3_exec(db, words, nullptr, nullptr, nullptr) == SQLITE_OK; }
};

Store::Store() = default;

Store::~Store() {
    close();
}

Store& Store::get() {
    static Store& one = *new Store; // never ends: a purchase may be reported while the process does
    return one;
}

bool Store::open(const std::string& path) {
    if (file) close();
    willLieAt(path);
    values.clear();
    changed.clear();
    auto opened = std::make_unique<File>();
    int result = opened->open(path, values);
    const bool damaged = isDamage(result);
    if (result != SQLITE_OK) opened = std::make_unique<File>(); // lets go of the file
    if ((result & 0xff) == SQLITE_READONLY && mendHeader(path)) return open(path);
    if (const std::string aside = damaged ? setAside(path) : std::string(); !aside.empty()) {
        log("store: %s is damaged; kept as %s, and what it still gives is taken over", path.c_str(), aside.c_str());
        Values none;
        result = opened->open(path, none);
    }
    if (result != SQLITE_OK) {
        values.clear();
        if (trouble_ != troubleOf(result))
            log("store: %s can't be used (%s); nothing will be remembered", path.c_str(), sqlite3_errstr(result));
        trouble_ = troubleOf(result);
        return false;
    }

    const std::lock_guard guard(lock);
    file = std::move(opened);
    trouble_ = Trouble::none;
    const std::string copy = path + "-copy";
    if (damaged || values.empty())
        takeOver(copy);
    else
        file->copyTo(copy);
    findBrought();
    return true;
}

/// What the store has lost is as it was when it last opened well.
void Store::takeOver(const std::string& copy) {
    Values before;
    if (std::filesystem::exists(copy)) File().open(copy, before);
    values.merge(before);
    for (const auto& [key, value] : values) changed.insert(key);
    save();
}

void Store::close() {
    const std::lock_guard guard(lock);
    write();
    file.reset();
}

int Store::number(std::string_view key, int otherwise) const {
    const auto found = values.find(key);
    if (found == values.end()) return otherwise;
    if (const auto* number = std::get_if<int>(&found->second)) return *number;
    if (const auto* yes = std::get_if<bool>(&found->second)) return *yes;
    if (const auto* real = std::get_if<double>(&found->second)) return whole(*real);
    return otherwise;
}

bool Store::yes(std::string_view key, bool otherwise) const {
    return real(key, otherwise) != 0;
}

std::string Store::text(std::string_view key, std::string_view otherwise) const {
    const auto found = values.find(key);
    const auto* text = found == values.end() ? nullptr : std::get_if<std::string>(&found->second);
    return text ? *text : std::string(otherwise);
}

double Store::real(std::string_view key, double otherwise) const {
    const auto found = values.find(key);
    if (found == values.end()) return otherwise;
    if (const auto* real = std::get_if<double>(&found->second)) return *real;
    if (const auto* number = std::get_if<int>(&found->second)) return *number;
    if (const auto* yes = std::get_if<bool>(&found->second)) return *yes;
    return otherwise;
}

bool Store::has(std::string_view key) const {
    return values.contains(key);
}

void Store::set(std::string_view key, Value value) {
    const auto found = values.find(key);
    if (found == values.end()) {
        values.emplace(key, std::move(value));
    } else {
        if (found->second == value) return;
        found->second = std::move(value);
    }
    changed.emplace(key);
}

void Store::erase(std::string_view key) {
    const auto found = values.find(key);
    if (found == values.end()) return;
    changed.insert(found->first);
    values.erase(found);
}

void Store::clear() {
    if (!file) place.clear(); // from now on it lies nowhere
    for (const auto& [key, value] : values) changed.insert(key);
    values.clear();
}

void Store::willLieAt(std::string path) {
    const std::lock_guard guard(lock);
    place = std::move(path);
}

void Store::bring(std::string_view key, int more) {
    const std::lock_guard guard(lock);
    static int number = 0;
    const auto now = std::chrono::system_clock::now().time_since_epoch().count();
    Arrival one{std::to_string(now) + "-" + std::to_string(number++), std::string(key), more};
    one.safe = !place.empty() && arrivals().add(one);
    brought.push_back(std::move(one));
}

/// What is still on the disk came while the store wasn't open, or to a game that was killed. Where the store knows its
/// id, that game had only no time to cross it out.
void Store::findBrought() {
    arrivals().prepare();
    std::erase_if(brought, [](const Arrival& one) { return one.safe; });
    std::vector<std::string> known;
    const std::string ids = text(idsKey);
    for (Arrival& one : arrivals().all()) {
        if (ids.find(one.id) == std::string::npos)
            brought.push_back(std::move(one));
        else
            known.push_back(one.id);
    }
    if (!known.empty()) arrivals().remove(known);
    erase(idsKey);
}

void Store::takeBrought() {
    for (const Arrival& one : brought) {
        set(one.key, whole(std::max(number(one.key), 0) + double(one.more)));
        if (!one.safe) continue;
        taken.push_back(one.id);
        set(idsKey, text(idsKey) + one.id + " ");
    }
    brought.clear();
}

void Store::commit() {
    {
        const std::lock_guard guard(lock);
        write();
    }
    if (file && trouble_ != Trouble::none && troubled) troubled();
}

void Store::write() {
    if (!file && !place.empty()) return; // what is brought waits for the file
    takeBrought();
    if (!file) return changed.clear();
    if (!save() || taken.empty()) return;
    arrivals().remove(taken);
    taken.clear();
    erase(idsKey);
    save();
}

bool Store::save() {
    if (changed.empty()) return true;
    const bool forSure = !taken.empty(); // what is crossed out elsewhere has to be on the disk before
    if (forSure) file->say("PRAGMA synchronous = FULL");
    bool written = file->say("BEGIN");
    for (auto key = changed.begin(); written && key != changed.end(); ++key) {
        const auto found = values.find(*key);
        written = found == values.end() ? file->erase(*key) : file->write(*key, found->second);
    }
    written = written && file->say("COMMIT");
    if (written) {
        changed.clear();
    } else {
        if (trouble_ == Trouble::none) log("store: can't write (%s); trying again", sqlite3_errmsg(file->db));
        file->say("ROLLBACK");
    }
    trouble_ = written ? Trouble::none : Trouble::cantWrite;
    if (forSure) file->say("PRAGMA synchronous = NORMAL");
    return written;
}

} // namespace engine
