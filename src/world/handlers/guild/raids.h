// The raids of guilds: their dungeons, and the holy beasts that they summon.

#pragma once

#include "world/request.h"

namespace pmaster {
class Stage;
}
namespace proto {
class BattleClear;
}

namespace world {

// What a won battle there changes for the player's guild, and what it pays beside the stage's own rewards.
void SettleGuildDungeon(Request& request, const pmaster::Stage& stage, proto::BattleClear& clear);
void SettleHolyBeast(Request& request, const pmaster::Stage& stage, proto::BattleClear& clear);

}  // namespace world
