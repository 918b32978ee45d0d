/*
 * Finds a player by actor number; the pointer goes into `players`, so a change to that vector can
 * invalidate it.
 */
#include "realtime/service/room.h"

#include <algorithm>

namespace realtime {

const Player* Room::FindPlayer(int32_t actorNr) const {
  const auto found = std::ranges::find(players, actorNr, &Player::actorNr);
  return found == players.end() ? nullptr : &*found;
}

}  // namespace realtime
