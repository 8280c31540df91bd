#include "Young/Host.h"

namespace {

struct Nobody : Host {
    void message(int) override {}
    int query(int) override { return -1; }
    void event(const std::string&, const std::string&) override {}
    void openUrl(const std::string&) override {}
};

Nobody nobody;
Host* current = &nobody;

} // namespace

Host& Host::get() {
    return *current;
}

void Host::set(Host* host) {
    current = host ? host : &nobody;
}
