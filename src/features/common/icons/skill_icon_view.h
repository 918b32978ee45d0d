// The icon of a skill, with its level and MP cost.

#pragma once

#include "assets/loaders/asset_path.h"
#include "engine/scene/component.h"
#include "proto/enum_item.pb.h"

namespace engine {
class Button;
class Text;
}  // namespace engine
namespace puser {
class Equipment;
}

namespace common {

class IconPicture;
class RarityMarkViewLight;
class ScaledFace;

class SimpleSkillIconView : public engine::Component {
 public:
  SimpleSkillIconView();

  // Level 0 is not shown. Throws ArgumentError when the master data lacks the skill.
  void Set(uint32_t activeSkillId, uint32_t level, uint32_t maxLevel);
  // A weapon skill; a slot without one changes nothing. Throws ArgumentError for an index beyond 2.
  void SetEquipment(const puser::Equipment& equipment, uint32_t skillIndex);

  void SetAssetPath(const assets::AssetPath& path, uint32_t rarity = 0);  // the empty path changes nothing
  void SetLevel(const std::string& text);
  void SetLevel(uint32_t level) { SetLevel(std::to_string(level)); }
  void SetMp(uint32_t mp);
  // Level and cost are hidden until they have a value. A skill without a cost shows none.
  void SetLevelVisibility(bool isVisible);
  void SetMpVisibility(bool isVisible);
  void SetDim(bool isDim);

 private:
  engine::Ref<ScaledFace> face{this, "face"};
  engine::Ref<IconPicture> picture{this, "picture"};
  engine::Ref<engine::SceneObject> levelRoot{this, "levelRoot"}, mpRoot{this, "mpRoot"};
  engine::Ref<engine::Text> levelNumberText{this, "levelNumberText"}, mpNumberText{this, "mpNumberText"};
};

struct SkillIconData {
  uint32_t skillId = 0;  // the resource id of its picture
  bool isActive = false;
  uint32_t cost = 0;
  int level = 0;
  bool isMaxLevel = false;
  proto::Rarity::Enum rarity = proto::Rarity::None;  // shown for passive skills
  bool iconOnly = false;
};

// An active or a passive skill, with a button.
class SkillIconView : public engine::Component {
 public:
  SkillIconView();

  void Load(const SkillIconData& data);
  rx::Observable<rx::Unit> ObserveOnTapButton() const;  // never emits when the layout leaves the button out
  void EnableButton(bool isEnabled);
  void SetDim(bool isDim) { icon->SetDim(isDim); }

 private:
  engine::Ref<ScaledFace> face{this, "face"};
  engine::Ref<SimpleSkillIconView> icon{this, "icon"};
  engine::Ref<RarityMarkViewLight> rarity{this, "rarity"};
  engine::Ref<engine::Button> button{this, "button", engine::Optional};
};

}  // namespace common
