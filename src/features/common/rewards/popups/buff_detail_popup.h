// The card that describes a buff or a boost beside its icon.

#pragma once

#include "engine/ui/text.h"
#include "ui/dialogs/popup_view.h"
#include "ui/images/asset_bundle_image.h"

namespace common {

class BuffDetailPopup : public ui::PopupView {
 public:
  // Level 0 isn't shown. The popup closes when the result is disposed.
  static rx::Disposable Create(engine::RectTransform& target, const std::string& name, const std::string& description,
                               uint32_t level, const assets::AssetPath& iconAssetPath);

 private:
  engine::Ref<ui::AssetBundleImage> iconImage{this, "iconImage"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Text> levelText{this, "levelText"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"};
};

}  // namespace common
