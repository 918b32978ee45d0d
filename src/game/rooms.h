// What the rooms need of each other and can't ask for themselves, since they stand above one another.

#pragma once

namespace game {

// Once, before the first scene.
void JoinRooms();

}  // namespace game
