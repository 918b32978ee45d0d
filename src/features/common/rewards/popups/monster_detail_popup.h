// The card that describes a monster beside its icon in a stage's enemy list.

#pragma once

#include "engine/ui/text.h"
#include "ui/dialogs/popup_view.h"
#include "ui/images/asset_bundle_image.h"

namespace pmaster {
class Monster;
}

namespace common {

class MonsterDetailPopup : public ui::PopupView {
 public:
  // The popup closes when the result is disposed.
  static rx::Disposable Create(engine::RectTransform& target, const pmaster::Monster& monster, bool isBoss,
                               bool isEvent, bool isLevelVisible);

 private:
  void Show(const pmaster::Monster& monster);

  engine::Ref<ui::AssetBundleImage> iconImage{this, "iconImage"};
  engine::Ref<engine::SceneObject> bossMark{this, "bossMark"};
  engine::Ref<engine::SceneObject> eventMark{this, "eventMark"};
  engine::Ref<engine::SceneObject> levelRoot{this, "levelRoot"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Text> levelText{this, "levelText"};
  engine::Ref<engine::Text> categoryText{this, "categoryText"};
  engine::Ref<engine::Text> raceText{this, "raceText"};
  engine::Ref<engine::Text> breakerText{this, "breakerText"};
};

}  // namespace common
