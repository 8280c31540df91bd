#include "Young/DriverHooks.h"

namespace {
std::vector<const DriverHook*>& hooks() {
    static std::vector<const DriverHook*> list;
    return list;
}
} // namespace

DriverHook::DriverHook(std::string n, std::string v, std::string d, Run r, When w)
    : name(std::move(n)), values(std::move(v)), does(std::move(d)), run(std::move(r)), when(w) {
    hooks().push_back(this);
}

const std::vector<const DriverHook*>& DriverHook::all() {
    return hooks();
}
