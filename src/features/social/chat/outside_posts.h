// Shows players who have minimised the game what is written to them, as far as their settings allow it.

#pragma once

namespace social {

// Until the connection of this login ends.
void ShowPostsOutside();

}  // namespace social
