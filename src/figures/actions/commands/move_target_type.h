#pragma once

namespace figures {

// What a move of a character or its camera is relative to: the skill's targets, or where the wave began.
enum class MoveTargetType { Target, InitalizePosition };

}  // namespace figures
