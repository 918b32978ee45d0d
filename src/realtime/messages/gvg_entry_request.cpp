/*
 * Checks that a player's HP and MP rates pair up and prints them, throwing instead of printing if
 * the lists differ in length.
 */
#include "realtime/messages/gvg_entry_request.h"

#include "engine/errors.h"
#include "engine/text/format.h"

namespace realtime::messages {

void GvgPlayer::Check() const {
  if (hpRates.size() == mpRates.size()) return;
  throw engine::ArgumentError(engine::Format("Array lenght is not match {0} != {1}", hpRates.size(), mpRates.size()),
                              "mpRates");
}

std::string GvgPlayer::ToString() const {
  // The loop below is bounded by hpRates alone; equal lengths keep mpRates[i] in range.
  Check();
  auto text = engine::Format("[GvgPlayer]PlayerId:{0}", playerId);
  for (size_t i = 0; i < hpRates.size(); ++i) {
    text += engine::Format("  [i]HpRate:{0}, MpRate:{1}\n", hpRates[i], mpRates[i]);
  }
  return text;
}

}  // namespace realtime::messages
