// The layers of floating numbers. Each fills the screen and reuses its labels.

#pragma once

#include <functional>
#include <optional>

#include "engine/scene/scene_object.h"
#include "features/battle/stage/labels/damage_label_view.h"
#include "figures/models/character_kinds.h"

namespace battle {

class LabelListViewBase : public engine::Component {
 public:
  void ResetCacheNum();  // back to the usual number of idle labels

 protected:
  // Asked every frame; none hides the label.
  using ScreenPoint = std::function<std::optional<glm::vec2>()>;
  void Spawn(const DamageLabel& label, ScreenPoint where);

 private:
  struct ActiveLabel {
    engine::Weak<DamageLabelView> view;
    ScreenPoint where;
  };

  void Created() override { ResetCacheNum(); }
  void LateUpdate() override;
  void AddIdleLabel();
  static void Place(const ActiveLabel& label);

  engine::Template<DamageLabelView> viewPrefab{this, "viewPrefab"};
  std::vector<ActiveLabel> activeLabels;
  std::vector<engine::Weak<DamageLabelView>> idleLabels;
};

// Over the characters' models.
class DamageLabelListView : public LabelListViewBase {
 public:
  // The label follows the model sideways, at the height of `spinePosition`.
  void Play(const DamageLabel& label, const glm::vec3& spinePosition, engine::SceneObject& model,
            figures::CharacterSize size);

 private:
  glm::vec3 CalcOffset(figures::CharacterSize size);

  int ringIndex = 0;
};

// At a point of the screen: for a deck's waiting characters, beside their portraits.
class DamageReserveLabelListView : public LabelListViewBase {
 public:
  void Play(DamageLabel label, const engine::SceneObject& at);
};

}  // namespace battle
