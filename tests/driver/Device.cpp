#include "Device.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <filesystem>
#include <system_error>

namespace {
void must(bool good) {
    if (!good) throw std::system_error(errno, std::generic_category());
}
} // namespace

Device::Device(std::string storeFile, double clock, uint32_t seed, bool visible)
    : store(std::move(storeFile)), chance(seed), window(visible), time(clock) {
    log = memfd_create("log", 0);
    must(log >= 0 && fcntl(log, F_SETFL, O_APPEND) == 0);
    if (store.empty()) {
        folder = std::filesystem::temp_directory_path() / "drive-XXXXXX";
        must(mkdtemp(folder.data()));
        store = folder + "/store.db";
    }
}

Device::~Device() {
    ::close(log);
    std::error_code none;
    if (!folder.empty()) std::filesystem::remove_all(folder, none);
}

void Device::note(const std::string& line) {
    const std::string whole = line + "\n";
    [[maybe_unused]] const auto written = write(log, whole.data(), whole.size());
}

std::string Device::news() {
    std::string text(size_t(lseek(log, 0, SEEK_END) - read), '\0');
    const auto got = pread(log, text.data(), text.size(), read);
    text.resize(size_t(std::max<long>(got, 0)));
    read += long(text.size());
    return text;
}

OtherPhone::OtherPhone(Device& its, bool copied)
    : device(its), store(its.store), clock(its.clock()), chance(its.chance) {
    namespace fs = std::filesystem;
    const fs::path folder = store + ".other", name = fs::path(store).filename();
    fs::create_directory(folder);
    device.store = folder / name;
    if (!copied) return;
    for (const auto& file : fs::directory_iterator(fs::path(store).parent_path()))
        if (file.is_regular_file() && file.path().filename().string().starts_with(name.string()))
            fs::copy(file, folder);
}

OtherPhone::~OtherPhone() {
    std::error_code none;
    std::filesystem::remove_all(store + ".other", none);
    device.store = store;
    device.clock() = clock;
    device.chance = chance;
}
