// The button of one guild dungeon in an area, with its progress and the price of a reset. A tap on a locked one shows
// the conditions.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/unlocks/lock_view.h"
#include "features/dungeons/stages/detail/dungeon_difficulty_icon_view.h"
#include "features/guild/dungeon/dungeon_guild_progress_view.h"

namespace guild {

class DungeonGuildBossGroupButtonView : public engine::Component {
 public:
  void SetBossGroup(const BossGroupPtr& value);
  void SetSelected(bool isSelected) { activeObj->SetActive(isSelected); }
  rx::Observable<BossGroupPtr> OnTapButton() const;

 private:
  void Created() override;
  void Refresh();

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> difficultyText{this, "difficultyText"}, resetCostText{this, "resetCostText"};
  engine::Ref<dungeons::DungeonDifficultyIconView> iconView{this, "iconView"};
  engine::Ref<DungeonGuildProgressView> progress{this, "progress"};
  engine::Ref<engine::SceneObject> clearIcon{this, "clearIcon"}, failedIcon{this, "failedIcon"};
  engine::Ref<engine::SceneObject> badgeObj{this, "badgeObj"}, activeObj{this, "activeObj"};
  engine::Ref<common::LockView> lockView{this, "lockView"};

  BossGroupPtr group;
  rx::SerialDisposable ticks;
};

}  // namespace guild
