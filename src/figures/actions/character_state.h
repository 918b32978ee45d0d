// The actions for which a character may have a timeline.

#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace figures {

// The numbers are part of asset names.
enum class CharacterState {
  None = 0,
  Idle = 10,
  Run,
  RunEnd,
  Attack1 = 13,
  Attack2,
  Attack3,
  Attack4,
  Attack5,
  BackStep = 18,
  BackStepEnd,
  Damage1 = 20,
  Damage2,
  DamageFly,
  DamageFlyEnd,
  DownStart = 24,
  Down,
  WakeUp,
  Illness,
  Win = 29,
  Dash = 30,
  DashEnd,
  IllnessStone,
  DownType01Start,
  DownType01,
  SwitchEntry = 35,
  SwitchExit,
  SwitchDownExit,
  WaveMoveAirDash,
  WaveMoveAirDashEnd,
  Cast = 40,
  Skill1 = 41,
  Skill2,
  Skill3,
  Skill4,
  Skill5,
  Skill6,
  Skill7,
  Skill8,
  Skill9,
  Appear = 50,
  Entry,
  Appear01,
};

// Returns the state machine's name for an action, such as "Idle". Attacks and skills use their asset names instead.
std::string StateName(CharacterState state);

// All values except for None, in ascending order.
const std::vector<CharacterState>& AllCharacterStates();

struct CharacterStateName {
  static bool IsDownStateName(std::string_view name) { return name == "Down" || name == "DownType01"; }
  static bool IsDownStartStateName(std::string_view name) {
    return name == "DownStart" || name == "DownType01Start" || name == "SwitchDownExit";
  }
  static bool IsDeadStateName(std::string_view name) { return IsDownStateName(name) || IsDownStartStateName(name); }
};

}  // namespace figures
