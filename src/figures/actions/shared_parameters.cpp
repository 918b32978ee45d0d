/*
 * Keeps the running sounds and effects of a character until a change of state ends them; effects
 * whose instance is gone are left out when read, and dropped at the next addition.
 */
#include "figures/actions/shared_parameters.h"

#include <algorithm>
#include <ranges>

namespace figures {

void SharedParameters::AddEffect(PlayingEffectPtr effect) {
  std::erase_if(effects, [](const PlayingEffectPtr& old) { return !old->Instance(); });
  effects.push_back(std::move(effect));
}

std::vector<PlayingEffectPtr> SharedParameters::Effects() const {
  std::vector<PlayingEffectPtr> playing;
  std::ranges::copy_if(effects, std::back_inserter(playing), [](const auto& effect) { return effect->Instance(); });
  return playing;
}

void SharedParameters::LeaveState() {
  // The map is emptied before the first playback stops.
  for (const auto& [cue, playback] : std::exchange(sePlaybacks, {})) playback.Stop();
  for (const PlayingEffectPtr& effect : Effects() | std::views::reverse) {
    if (!effect->isContinueStateChange) effect->RequestStopTrigger();
  }
}

}  // namespace figures
