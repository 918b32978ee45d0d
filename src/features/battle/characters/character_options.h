// The display options that a battle gives to all its characters.

#pragma once

namespace battle {

struct CharacterOptions {
  bool isShowUI = true;
  bool isStaggerDamage = false;         // every hit staggers, however light
  bool isPlayerPlayCutinCamera = true;  // the player's own skills show their cut-in
};

}  // namespace battle
