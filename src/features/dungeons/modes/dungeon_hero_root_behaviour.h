// "dungeon_hero": battles for parties, whose rewards each player can take only so often.

#pragma once

#include "engine/ui/toggle.h"
#include "features/dungeons/modes/mode_screen.h"
#include "features/dungeons/stages/rules/start/dungeon_hero_reward_acquire_rights.h"

namespace dungeons {

// The number of rewards that can still be taken, and the button that buys another.
class DungeonHeroRewardAcquireRightsView : public engine::Component {
 public:
  void SetRewardAcquireRights(const DungeonHeroRewardAcquireRights& value);

 private:
  void Created() override;
  void Refresh();
  engine::Task<> ChargeRewardAcquireRights();

  engine::Ref<engine::Text> rewardGetRightsText{this, "rewardGetRightsText"};
  engine::Ref<engine::Button> chargeButton{this, "chargeButton"};

  std::optional<DungeonHeroRewardAcquireRights> rights;
  rx::SerialDisposable watch;
};

class DungeonHeroRootBehaviour : public ModeScreen {
 public:
  DungeonHeroRootBehaviour()
      : ModeScreen({.type = DungeonType::Hero,
                    .tutorial = proto::FunctionalTutorialID::Hero,
                    .launchesTutorial = false,
                    .mayStart = &NeedsParty}) {}

 private:
  void Created() override;
  void ShowArea(const AreaPtr& area) override;

  engine::Ref<DungeonHeroRewardAcquireRightsView> rewardRightsView{this, "rewardRightsView"};
  engine::Ref<engine::Toggle> skipToggleButton{this, "skipToggleButton"};  // whether the area's scenes are skipped
};

}  // namespace dungeons
