// Display options that all characters of a battle share.

#pragma once

namespace battle {

struct CharacterOptions {
  bool isShowUI = true;
  bool isStaggerDamage = false;         // each hit staggers, not only heavy hits
  bool isPlayerPlayCutinCamera = true;  // the player's own skills show their cut-in
};

}  // namespace battle
