// The skip button of a stage, with the skip items held and needed. It is hidden for stages that are never skipped.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/dungeons/stages/rules/start/dungeon_skip_check.h"
#include "ui/images/asset_bundle_image.h"

namespace dungeons {

class DungeonSkipButtonView : public engine::Component {
 public:
  void SetCondition(SkipCheckPtr value);
  rx::Observable<rx::Unit> OnClickObservable() const { return button->ObserveClick(); }

 private:
  void Refresh();

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::AssetBundleImage> icon{this, "icon"};
  engine::Ref<engine::Text> text{this, "text"}, hint{this, "hint"};

  SkipCheckPtr check;
  rx::SerialDisposable watch;
};

}  // namespace dungeons
