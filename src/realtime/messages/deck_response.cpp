/*
 * Turns an avatar into one line of text, reading equipment by slot, so that slots missing from a
 * short list print as 0.
 */
#include "realtime/messages/deck_response.h"

#include "engine/text/format.h"

namespace realtime::messages {

std::string Avatar::ToString() const {
  return engine::Format(
      "[Avatar] Front:{0}, StylishHead:{1}, StylishBody:{2}, StylishCostume:{3}, StylishWeapon:{4}, StylishDevice:{5}, "
      "StylishFlag:{6}, FrontEnhancement:{7}",
      Front(), StylishHead(), StylishBody(), StylishCostume(), StylishWeapon(), StylishDevice(), stylishFlag,
      frontEnhancement);
}

}  // namespace realtime::messages
