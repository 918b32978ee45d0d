// Sounds of the player's inputs in a battle.

#pragma once

#include "audio/sound.h"

namespace battle {

// The values are ids of the built-in cue sheet.
enum class InputSound { Potion = 13, Continue = 16, Skill = 26, Switch = 28, Target = 117, SkillRejected = 10625 };

inline void PlaySound(InputSound sound) { audio::Sound::Instance().PlayInBuildSE(static_cast<int>(sound)); }

}  // namespace battle
