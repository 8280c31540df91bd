// A value that the script's process and the game's see alike, and that is still there when the game was killed.
#pragma once

#include <sys/mman.h>

#include <cerrno>
#include <new>
#include <system_error>
#include <type_traits>

template <class T>
class Shared {
    static_assert(std::is_trivially_copyable_v<T>);

public:
    explicit Shared(const T& first) {
        void* memory = mmap(nullptr, sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        if (memory == MAP_FAILED) throw std::system_error(errno, std::generic_category());
        value = new (memory) T(first);
    }
    Shared(const Shared&) = delete;
    Shared& operator=(const Shared&) = delete;
    ~Shared() { munmap(value, sizeof(T)); }

    T& operator*() const { return *value; }
    T* operator->() const { return value; }

private:
    T* value;
};
