#pragma once

namespace figures {

// What a movement of a character or its camera is relative to: the skill's targets, or the position at the start of the
// wave.
enum class MoveTargetType { Target, InitalizePosition };

}  // namespace figures
