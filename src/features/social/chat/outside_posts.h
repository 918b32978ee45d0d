// Shows system notifications for chat posts while the game is minimised, if the player's settings allow them.

#pragma once

namespace social {

// Call it at login.
void ShowPostsOutside();

}  // namespace social
