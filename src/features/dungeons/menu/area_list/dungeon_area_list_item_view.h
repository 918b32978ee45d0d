// One area in a mode's list. A mode that shows more derives from it and names its class in the list's layout.

#pragma once

#include "engine/ui/button.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/unlocks/lock_view.h"
#include "features/dungeons/stages/rules/dungeon_area.h"
#include "features/dungeons/stages/time/dungeon_timer_view.h"
#include "ui/images/asset_bundle_image.h"

namespace dungeons {

class DungeonAreaListItemView : public engine::Component {
 public:
  virtual void SetDungeonArea(AreaPtr value);
  void ShowRewards();  // shows the rewards of the area's default stage, on cards that are tall enough
  void SetButtonActive(bool isActive) { button->SetInteractable(isActive); }
  rx::Observable<AreaPtr> OnTap() const;

 protected:
  void Created() override;

 private:
  void PreloadLargeImage();

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::AssetBundleImage> image{this, "image"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, descriptionText{this, "descriptionText"};
  engine::Ref<DungeonTimerView> timerView{this, "timerView"};
  engine::Ref<common::BonusIconListView> rewards{this, "rewards"};
  engine::Ref<common::LockView> areaLock{this, "areaLock"};
  engine::Ref<engine::SceneObject> badgeObj{this, "badgeObj"}, eventAreaFrameObj{this, "eventAreaFrameObj"};

  AreaPtr area;
  rx::SerialDisposable largeImage, ticks;
};

}  // namespace dungeons
