// A title as screens show it.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/social/titles/rules/player_title_definitions.h"
#include "ui/images/asset_bundle_image.h"

namespace social {

// The title's picture with the mark of its rarity.
class PlayerTitleIcon : public engine::Component {
 public:
  void SetPlayerTitle(const PlayerTitleDefinition& title);

 private:
  engine::Ref<ui::AssetBundleImage> frame{this, "frame"};
  engine::Ref<engine::Image> icon{this, "icon", engine::Optional};
};

// A layout may leave out all but the icon and the name.
class PlayerTitleDefinitionView : public engine::Component {
 public:
  void SetPlayerTitle(const PlayerTitleDefinition& title);
  // Hides itself for an id that no title has, such as 0.
  void SetPlayerTitle(uint32_t titleId);

 private:
  engine::Ref<PlayerTitleIcon> icon{this, "icon"};
  engine::Ref<engine::Text> nameView{this, "nameView"};
  engine::Ref<engine::Text> descriptionView{this, "descriptionView", engine::Optional};
  engine::Ref<engine::Text> buffView{this, "buffView", engine::Optional};
};

}  // namespace social
