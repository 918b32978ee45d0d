// Shows titles on screens.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/social/titles/rules/player_title_definitions.h"
#include "ui/images/asset_bundle_image.h"

namespace social {

// The title's picture with a frame for its rarity.
class PlayerTitleIcon : public engine::Component {
 public:
  void SetPlayerTitle(const PlayerTitleDefinition& title);

 private:
  engine::Ref<ui::AssetBundleImage> frame{this, "frame"};
  engine::Ref<engine::Image> icon{this, "icon", engine::Optional};
};

// Only the icon and the name are required in its layout.
class PlayerTitleDefinitionView : public engine::Component {
 public:
  void SetPlayerTitle(const PlayerTitleDefinition& title);
  // Hides the view if the title doesn't exist, such as 0.
  void SetPlayerTitle(uint32_t titleId);

 private:
  engine::Ref<PlayerTitleIcon> icon{this, "icon"};
  engine::Ref<engine::Text> nameView{this, "nameView"};
  engine::Ref<engine::Text> descriptionView{this, "descriptionView", engine::Optional};
  engine::Ref<engine::Text> buffView{this, "buffView", engine::Optional};
};

}  // namespace social
