// The battle loads. It goes on in the party's realtime room, whatever becomes of the party meanwhile.

#pragma once

#include <cstdint>

namespace social {

struct Lobby;

struct InBattle {
  InBattle(Lobby& lobby, uint32_t raidId);
};

}  // namespace social
