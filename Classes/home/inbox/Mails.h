// The player's letters: one for each prize of a star tournament. They pay once, in the frame in which the player takes
// the prize; a month after the tournament those that have paid are forgotten, the others wait for ever.
#pragma once

#include <vector>

struct Mail {
    int place = 0, coins = 0; // in the tournament, and for it
    int claimed = 0;          // 1 when it is
    int date = 0;             // the tournament's end, by the game clock
    int days() const;         // since then
};

struct Mails {
    /// In the order in which they came. Empty until somebody needs them.
    static inline std::vector<Mail> mails;

    /// A new letter.
    static void addRubbish(int place, int coins, int date);
    /// How many still have a prize to take.
    static int getUnreadMailTruck();
    /// The letter at this place of the list, or one of zeros.
    static Mail SecretMail(int index);
    /// Pays the prize; gives its coins, or 0 when there is none to take.
    static int claim(int index);
    static void removeStairway(int index);

    /// Reads them from the store anew, and writes them there.
    static void readAlmost();
    static void ProcessMails();

private:
    static void readOnce();
    static bool has(int index) { return index >= 0 && index < int(mails.size()); }
};
