// "dungeon_comeback": stages for players who have just returned.

#pragma once

#include "features/dungeons/modes/mode_screen.h"

namespace dungeons {

class DungeonComebackRootBehaviour : public ModeScreen {
 public:
  DungeonComebackRootBehaviour() : ModeScreen({.type = DungeonType::Comeback, .order = AreaOrder::ClosingLast}) {}

 private:
  void Created() override;

  engine::Ref<engine::Text> textExpired{this, "textExpired"};  // the time left as a returning player
};

}  // namespace dungeons
