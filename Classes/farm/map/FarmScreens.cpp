#include "farm/map/FarmScreens.h"

const FarmScreens& farmScreens() {
    static constexpr FarmScreens all{};
    return all;
}
