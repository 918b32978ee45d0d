// The chat channels that follow the player: that of the party's room, with the automatic lines for coming and going,
// and that of a war.

#pragma once

#include <cstdint>

#include "engine/rx/disposable.h"

namespace social {

struct PartyChat {
  // At login, when the chat is connected. Ends with that connection.
  static void Initialize();
};

struct GvgChat {
  static void Initialize();
  // While the player is on a battle field. What they return ends a request that is under way.
  static rx::Disposable Subscribe(uint32_t battleFieldId);
  static rx::Disposable Unsubscribe();
};

}  // namespace social
