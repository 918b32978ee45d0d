// One section of the dungeon top.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "features/dungeons/menu/rules/dungeon_section.h"
#include "ui/images/asset_bundle_image.h"

namespace dungeons {

// Shows one dungeon section as a button with a picture and four marks. Show sets every mark on or
// off from one SectionMarks, so a button that is shown again keeps no old mark. The picture is set
// by a call of its own.
class DungeonSectionButton : public engine::Button {
 public:
  void Show(const SectionMarks& marks) {
    lockObj->SetActive(marks.isLocked);
    badgeObj->SetActive(marks.hasBadge);
    eventObj->SetActive(marks.isInEvent);
    boostObj->SetActive(marks.isBoosted);
  }
  void ShowPicture(const assets::AssetPath& path) {
    // A default path means no picture, so the object is hidden instead of showing an image without
    // a source.
    picture->Object().SetActive(path != assets::AssetPath());
    picture->SetAssetPath(path);
  }

 private:
  engine::Ref<ui::AssetBundleImage> picture{this, "picture"};
  engine::Ref<engine::SceneObject> badgeObj{this, "badgeObj"}, eventObj{this, "eventObj"};
  engine::Ref<engine::SceneObject> lockObj{this, "lockObj"}, boostObj{this, "boostObj"};
};

}  // namespace dungeons
