// The sounds and effects that a character's timelines have started, so that a change of state can end them.

#pragma once

#include <map>

#include "engine/sound/sound_device.h"
#include "figures/effects/playing_effect_controller.h"

namespace figures {

class SharedParameters {
 public:
  void AddEffect(PlayingEffectPtr effect);
  // Those that still play. A copy, because stopping one may stop others.
  std::vector<PlayingEffectPtr> Effects() const;

  // Replaces an earlier playback of that cue.
  void SetSePlayback(const std::string& cue, engine::Playback playback) { sePlaybacks[cue] = std::move(playback); }

  // Stops the sounds, and asks the effects that don't continue to end.
  void LeaveState();

 private:
  std::vector<PlayingEffectPtr> effects;
  std::map<std::string, engine::Playback> sePlaybacks;
};

}  // namespace figures
