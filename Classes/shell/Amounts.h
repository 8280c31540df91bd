// Times, shares and places as the player's language writes them (resources/texts/units.txt).
#pragma once

#include <memory>
#include <string>

namespace engine {
class Text;
}

/// "20%".
std::string inPercent(int share);
/// "3rd" in English; elsewhere the number, whose sentence says the rest.
std::string inOrder(int place);

// ---- countdowns. What is over shows zeros
/// 01:02:05, from a day on "2d 5h", or "2d 40m" in the day's last hour.
std::string ReviewTimeString(int seconds);
/// The same on a sign. Where the language has long words for it and the sign is small, the days alone: "2d".
void showTimeLeft(const std::shared_ptr<engine::Text>&, int seconds);
/// 59:05, from an hour on 01:02:05. Days aren't shown.
std::string getTimeCreationShort(int seconds);
/// 01:02:05, from a day on "2d  05h".
std::string getTimeRaiseShortParentparents(int seconds);
