// The fixed sounds of buttons, menus and messages, which come with the client.

#pragma once

#include <functional>

namespace ui {

// By their numbers in the built-in cue sheet.
enum class InBuildSe {
  TitleTap = 1,
  Ok = 2,
  Select = 5,
  SubMenuOpen = 7,
  SubMenuClose = 8,
  Pay = 43,  // something costs a currency of the game
  Sell = 45,
  Count = 68,  // a number that rises or falls
};

void Play(InBuildSe cue);
// Whoever has the sounds plays them from now on. Until then it is quiet.
void UseInBuildSe(std::function<void(InBuildSe)> player);

}  // namespace ui
