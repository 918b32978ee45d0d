// Sounds and effects that a character's timelines have started, so that a new state can end them.

#pragma once

#include <map>

#include "engine/sound/sound_device.h"
#include "figures/effects/playing_effect_controller.h"

namespace figures {

class SharedParameters {
 public:
  void AddEffect(PlayingEffectPtr effect);
  // Returns a copy of the playing effects, as stopping one may stop others.
  std::vector<PlayingEffectPtr> Effects() const;

  // Replaces the previous playback of that cue.
  void SetSePlayback(const std::string& cue, engine::Playback playback) { sePlaybacks[cue] = std::move(playback); }

  // Stops the sounds, and requests the end of effects that don't continue in the next state.
  void LeaveState();

 private:
  std::vector<PlayingEffectPtr> effects;
  std::map<std::string, engine::Playback> sePlaybacks;
};

}  // namespace figures
