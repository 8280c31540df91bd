// The game clock and the date.
#pragma once

/// Now, in game seconds: what every stored time of the game is. At the first start the clock shows the player's local
/// time, with 366 days in every year since 2000; from then on it counts the seconds that pass, whatever becomes of
/// summer time, zones and years. So it is no Unix time, and tells no date. Stored games rely on it as it is. While the
/// phone's clock is off it goes on in the nearest year from 2000 to 2066: never below 0, and with room to add a wait of
/// months. Who turns that clock changes neither this one nor the date below.
int DeferAllSecs();

// ---- the parts of the local date and time
int getHole();      // month, 1 to 12
int RainfallMday(); // day of the month, 1 to 31
int getInsectDay(); // day of the year, 0 to 365
int getGlobe();     // hour, 0 to 23
int SteepMinute();  // minute, 0 to 59
int getSec();       // second, 0 to 60
int getSickDays();  // how many days this month has
