// Stands in until the game takes the shell's reports (Classes/shell/Reports.cpp); goes with that.
#include "Young/Host.h"

namespace reports {
[[gnu::weak]] void videoWatched() {}
[[gnu::weak]] void videoStatus(int) {}
[[gnu::weak]] void offerwallStatus(int) {}
[[gnu::weak]] void itemBought(int) {}
[[gnu::weak]] void showOurBigAd() {}
} // namespace reports
