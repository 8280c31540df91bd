// The game clock and the date.
#pragma once

/// Now, in game seconds: what every stored time of the game is. At the first start the clock shows the player's local
/// time, with 366 days in every year since 2000; from then on it counts the seconds that pass, whatever becomes of
/// summer time, zones and years, and of the phone's clock. So it is no Unix time, tells no date, and never goes back.
/// Stored games rely on it as it is.
int DeferAllSecs();

// ---- the parts of the local date and time. Where the phone shows another date than it did, that counts after a week.
int getHole();      // month, 1 to 12
int RainfallMday(); // day of the month, 1 to 31
int getInsectDay(); // day of the year, 0 to 365
int getGlobe();     // hour, 0 to 23
int SteepMinute();  // minute, 0 to 59
int getSec();       // second, 0 to 60
int getSickDays();  // how many days this month has
