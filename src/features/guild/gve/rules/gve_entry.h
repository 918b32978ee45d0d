// The texts of the contest's top screen. They depend on the contest's state and on whether the player's guild takes
// part.

#pragma once

namespace guild {

class GvESchedule;

bool HasEnteredGvE(const GvESchedule& schedule);

// The text beside the battle button; None for no text.
enum class GvEEntry { None, Open, Entered, NotEntered, Ended };
GvEEntry GvEEntryOf(const GvESchedule& schedule);
bool CanFightInGvE(const GvESchedule& schedule);  // whether the player can fight now

// The header of the information window.
enum class GvEHeader { None, Preparation, Battle, EndResult };
GvEHeader GvEHeaderOf(const GvESchedule& schedule);

}  // namespace guild
