// Joins the chat channels of the party's room and of a war, and posts the automatic lines for joining and leaving a
// party.

#pragma once

#include <cstdint>

#include "engine/rx/disposable.h"

namespace social {

struct PartyChat {
  // Call it at login, once the chat is connected. It ends with that connection.
  static void Initialize();
};

struct GvgChat {
  static void Initialize();
  // For the time on a battle field. Disposing the result cancels a running request.
  static rx::Disposable Subscribe(uint32_t battleFieldId);
  static rx::Disposable Unsubscribe();
};

}  // namespace social
