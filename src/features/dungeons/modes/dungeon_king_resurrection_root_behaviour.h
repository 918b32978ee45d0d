// "dungeon_king_resurrection": bosses that the player summons with items.

#pragma once

#include "features/dungeons/modes/mode_screen.h"

namespace dungeons {

// Consists of settings alone and leaves all the work to ModeScreen, which learns here that stages
// spend items and that it shouldn't launch the tutorial.
class DungeonKingResurrectionRootBehaviour : public ModeScreen {
 public:
  DungeonKingResurrectionRootBehaviour()
      : ModeScreen({.type = DungeonType::KingResurrection,
                    .tutorial = proto::FunctionalTutorialID::Hazard,
                    .launchesTutorial = false,
                    .order = AreaOrder::ClosingLast,
                    .spendsItems = true}) {}
};

}  // namespace dungeons
