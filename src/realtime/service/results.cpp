/*
 * Turns a disconnect cause into a failed room result: its number becomes the code, its name the
 * message.
 */
#include "realtime/service/results.h"

#include "engine/text/names.h"

namespace realtime {

RoomResult RoomResult::Fail(DisconnectCause cause) {
  return Fail(CodeAndMsg{static_cast<int16_t>(cause), engine::EnumName(cause)});
}

}  // namespace realtime
