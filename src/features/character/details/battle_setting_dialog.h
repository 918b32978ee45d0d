// Sets when a deck drinks HP potions by itself, and which size comes first. It sends nothing.

#pragma once

#include "engine/rx/disposable.h"
#include "features/character/decks/rules/battle_setting_set.h"

namespace character {

struct BattleSettingDialog {
  // `onResult` gets the setting when the player closes the dialog. A value that they didn't touch stays as it was, even
  // one that the controls can't show.
  static rx::Disposable Open(const BattleSettingSet& setting, std::function<void(const BattleSettingSet&)> onResult);
};

}  // namespace character
