// The battle loads. It uses the party's realtime room, so it continues even if the party's connection is lost.

#pragma once

#include <cstdint>

namespace social {

struct Lobby;

struct InBattle {
  InBattle(Lobby& lobby, uint32_t raidId);
};

}  // namespace social
