// Events end at any moment, without anybody who thinks of one.
#pragma once

#include <string>

class Device;
class Script;

/// A player comes and goes in each timed event, or in this one, a little further each time. So many times its run ends
/// on four copies of their phone: for who has taken first all that costs no ticket, throw or coin; for who looks on,
/// and presses whatever is left; for who was away; and for who plays a level. In half of them they have paid for
/// something just then. A Mistake tells where one of the last three has less.
void endAtAnyMoment(Script&, Device&, int times, const std::string& only);
