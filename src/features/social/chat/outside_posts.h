// Shows system notifications for chat posts while the game is minimised, if the player's settings allow them.

#pragma once

namespace social {

// Call it at login. It ends with that login's connection.
void ShowPostsOutside();

}  // namespace social
