// What the contest's top screen says, by where the contest stands and whether the player's guild takes part in it.

#pragma once

namespace guild {

class GvESchedule;

bool HasEnteredGvE(const GvESchedule& schedule);

// Beside the battle button; None while there is nothing to say.
enum class GvEEntry { None, Open, Entered, NotEntered, Ended };
GvEEntry GvEEntryOf(const GvESchedule& schedule);
bool CanFightInGvE(const GvESchedule& schedule);  // now

// The head of the information window.
enum class GvEHeader { None, Preparation, Battle, EndResult };
GvEHeader GvEHeaderOf(const GvESchedule& schedule);

}  // namespace guild
