// The fixed sounds of buttons, menus and messages, which come with the client.

#pragma once

namespace ui {

// By their numbers in the built-in cue sheet.
enum class InBuildSe {
  TitleTap = 1,
  Ok = 2,
  Select = 5,
  SubMenuOpen = 7,
  SubMenuClose = 8,
  JobPoints = 41,  // they are spent or returned
  Pay = 43,        // something costs a currency of the game
  Sell = 45,
  RewardAppear = 51,
  SkillPoints = 54,  // collected from the guild's training
  ItemGet = 55,
  GaugeFull = 56,
  GaugeFill = 66,
  FacilityLevelUp = 67,  // of a guild
  Count = 68,            // a number that rises or falls
  NavigatorIn = 107,
  NavigatorOut = 108,
  Unlock = 78,
  LockBreaks = 88,
  RankUp = 92,  // of the account
};

void Play(InBuildSe cue);  // silent before the boot has loaded the sounds

}  // namespace ui
