// The card of one content on the dungeon top.

#pragma once

#include "engine/ui/button.h"
#include "features/common/unlocks/lock_view.h"
#include "features/dungeons/stages/rules/dungeon_content.h"
#include "features/dungeons/stages/time/dungeon_timer_view.h"
#include "ui/images/asset_bundle_image.h"

namespace dungeons {

// Card that displays one content and reports clicks on it, leaving what a choice does to the
// caller of Show. Content and callback are replaced together, so a click reports the content now
// in view. ShowTimer and ShowMarks read the stored content and can be repeated at any time after
// Show.
class DungeonView : public engine::Component {
 public:
  // With `isTutorialTarget`, a tutorial can point at the card's button and lock.
  void Show(ContentPtr value, bool isTutorialTarget, std::function<void(const ContentPtr&)> onSelected);

 private:
  void Created() override;
  void ShowTimer();
  void ShowMarks();

  engine::Ref<engine::Button> dungeonButton{this, "dungeonButton"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, descriptionText{this, "descriptionText"};
  engine::Ref<ui::AssetBundleImage> dungeonImage{this, "dungeonImage"};
  engine::Ref<DungeonTimerView> timerView{this, "timerView"};
  engine::Ref<common::LockView> dungeonLock{this, "dungeonLock"};
  engine::Ref<engine::SceneObject> badgeObj{this, "badgeObj"}, boostIconObj{this, "boostIconObj"};
  engine::Ref<engine::SceneObject> eventMonsterIconObj{this, "eventMonsterIconObj"};
  engine::Ref<engine::SceneObject> eventAreaFrameObj{this, "eventAreaFrameObj"}, dropRateObj{this, "dropRateObj"};
  engine::Ref<engine::Text> dropRateText{this, "dropRateText"};

  // Null until the first Show.
  ContentPtr content;
  // Set along with content, so a test of content covers both.
  std::function<void(const ContentPtr&)> select;
  // Holds only what belongs to the current Show, which clears it before binding anew.
  rx::CompositeDisposable bindings;
};

}  // namespace dungeons
