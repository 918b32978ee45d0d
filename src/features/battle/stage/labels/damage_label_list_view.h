// Layers for damage labels. Each covers the screen and reuses its labels.

#pragma once

#include <functional>
#include <optional>

#include "engine/scene/scene_object.h"
#include "features/battle/stage/labels/damage_label_view.h"
#include "figures/models/character_kinds.h"

namespace battle {

class LabelListViewBase : public engine::Component {
 public:
  void ResetCacheNum();  // reduces the number of unused labels to its usual value
  // Hides the labels that have been shown for at least so many seconds, for a close-up.
  void Clear(float shownFor = 0);

 protected:
  // Called in each frame. Returns nothing to hide the label.
  using ScreenPoint = std::function<std::optional<glm::vec2>()>;
  // Takes the first of a number of places at which the label covers no other one, or else the last.
  void Spawn(const DamageLabel& label, const std::function<ScreenPoint(int place)>& at, int places = 1);

 private:
  struct ActiveLabel {
    engine::Weak<DamageLabelView> view;
    ScreenPoint where;
  };

  void Created() override { ResetCacheNum(); }
  void LateUpdate() override;
  void AddIdleLabel();
  bool IsCovered(const DamageLabelView& view, const ScreenPoint& where) const;
  static void Place(const ActiveLabel& label);

  engine::Template<DamageLabelView> viewPrefab{this, "viewPrefab"};
  std::vector<ActiveLabel> activeLabels;
  std::vector<engine::Weak<DamageLabelView>> idleLabels;
};

// The layer with labels at the characters' models.
class DamageLabelListView : public LabelListViewBase {
 public:
  // The label follows the horizontal position of the model, at the height of `spinePosition`.
  void Play(const DamageLabel& label, const glm::vec3& spinePosition, engine::SceneObject& model,
            figures::CharacterSize size);

 private:
  glm::vec3 CalcOffset(figures::CharacterSize size, float spread);

  int ringIndex = 0;
};

// The layer with labels for waiting characters, beside their portraits.
class DamageReserveLabelListView : public LabelListViewBase {
 public:
  void Play(DamageLabel label, const engine::SceneObject& at);
};

}  // namespace battle
