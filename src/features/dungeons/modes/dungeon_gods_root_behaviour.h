// "dungeon_gods": raids that open for a while, with rewards by the damage dealt.

#pragma once

#include "features/dungeons/modes/mode_screen.h"

namespace dungeons {

// Raid screen and the timer view that goes with it. The timer view replaces only the making of the
// remaining time and leaves the rest to DungeonTimerView. The screen sets up its button in Created
// and shows or hides it for each stage.
class DungeonGodsTimerView : public DungeonTimerView {
 protected:
  std::unique_ptr<DungeonRemainTime> CreateRemainTime(engine::TimeSpan span) const override;
};

class DungeonGodsRootBehaviour : public ModeScreen {
 public:
  DungeonGodsRootBehaviour()
      : ModeScreen({.type = DungeonType::Gods,
                    .tutorial = proto::FunctionalTutorialID::TownDefense,
                    .entry = DungeonBattleEntry::Kind::Raid,
                    .hasMusic = false}) {}

 private:
  void Created() override;
  void ShowStage(const StagePtr& stage) override;

  engine::Ref<engine::Button> rankingBonusDialogButton{this, "rankingBonusDialogButton"};
  rx::SerialDisposable rankingBonusPopup;
};

}  // namespace dungeons
