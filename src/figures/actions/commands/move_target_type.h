#pragma once

namespace figures {

// The point to which the movement of a character or its camera is relative: the skill's targets, or the character's
// position at the start of the wave.
enum class MoveTargetType { Target, InitalizePosition };

}  // namespace figures
