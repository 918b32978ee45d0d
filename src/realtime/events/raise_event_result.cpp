/*
 * Reports content of the wrong type; index 0 is std::monostate, the empty alternative, and gets
 * its own text.
 */
#include "realtime/events/raise_event_result.h"

#include "engine/errors.h"

namespace realtime {

void RaiseEventResult::ThrowCastError() const {
  throw engine::CastError("Event " + std::to_string(static_cast<int>(evCode)) +
                          (content.index() == 0 ? " has no content." : " has content of another type than expected."));
}

}  // namespace realtime
