// "dungeon_battlefield": stages for parties, at certain hours.

#pragma once

#include "features/dungeons/modes/mode_screen.h"

namespace dungeons {

// Screen whose stages start only under the condition NeedsParty, which is handed to ModeScreen.
// Its one override fills the list of playable times when an area is shown.
class DungeonBattlefieldRootBehaviour : public ModeScreen {
 public:
  DungeonBattlefieldRootBehaviour()
      : ModeScreen({.type = DungeonType::Battlefield,
                    .tutorial = proto::FunctionalTutorialID::DungeonBattleField,
                    .mayStart = &NeedsParty}) {}

 private:
  void ShowArea(const AreaPtr& area) override;

  engine::Ref<DungeonPlayableTimeListView> playableTimeListView{this, "playableTimeListView"};
};

}  // namespace dungeons
