// The built-in sounds of buttons, menus and messages.

#pragma once

namespace ui {

// The numbers are those of the built-in cue sheet.
enum class InBuildSe {
  TitleTap = 1,
  Ok = 2,
  Select = 5,
  SubMenuOpen = 7,
  SubMenuClose = 8,
  JobPoints = 41,  // spending or resetting them
  Pay = 43,        // paying with a currency of the game
  Sell = 45,
  RewardAppear = 51,
  SkillPoints = 54,  // collecting them from the guild's training
  ItemGet = 55,
  GaugeFull = 56,
  GaugeFill = 66,
  FacilityLevelUp = 67,  // for a guild's facilities
  Count = 68,            // a number that counts up or down
  NavigatorIn = 107,
  NavigatorOut = 108,
  Unlock = 78,
  LockBreaks = 88,
  RankUp = 92,  // the account's rank
};

void Play(InBuildSe cue);  // silent until the sounds are loaded at boot

}  // namespace ui
