// The icon of a rune, or of a stack of runes.

#pragma once

#include "features/common/icons/icon_view.h"

namespace engine {
class Text;
}
namespace items {
class LightweightRune;
struct StackedRune;
}  // namespace items
namespace pmaster {
class Rune;
}
namespace ui {
class BadgeView;
}

namespace common {

struct RuneIconData {
  static RuneIconData From(const pmaster::Rune& rune);
  static RuneIconData From(const items::LightweightRune& rune);

  proto::RuneType::Enum runeType = proto::RuneType::None;
  proto::Rarity::Enum rarityType = proto::Rarity::None;
  bool isProtected = false;
  bool isEquipped = false;
  assets::AssetPath iconAssetPath = {};
  std::string labelText = {};
};

// Protected or equipped when all of its runes are.
struct StackedRuneIconData : RuneIconData {
  static StackedRuneIconData From(const items::StackedRune& stack);

  uint32_t quantity = 0;  // 0 is not shown
};

struct RuneColorMapping {
  static engine::Color GetSlotColor(proto::RuneSlotType::Enum slotType);
};

class RuneIconView : public IconView {
 public:
  RuneIconView();

  void SetIconData(const RuneIconData& data);
  void SetStackedIconData(const StackedRuneIconData& data);
  void SetRune(const items::LightweightRune& rune) { SetIconData(RuneIconData::From(rune)); }

  void ActivateBadge();
  void DeactivateBadge();
  // Hides the rarity mark until the next SetIconData.
  void DeactivateRarityMark();

 private:
  engine::Ref<engine::Text> possessionText{this, "possessionText"}, labelText{this, "labelText"};
  engine::Ref<engine::SceneObject> labelObject{this, "labelObject"}, equipImage{this, "equipImage"};
  engine::Ref<ui::BadgeView> badge{this, "badge"};
};

}  // namespace common
