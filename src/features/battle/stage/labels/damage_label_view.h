// A floating number or word that pops up, rises and fades out.

#pragma once

#include "engine/scene/component.h"
#include "engine/values/rect.h"
#include "features/battle/characters/character_events.h"

namespace engine {
class CanvasGroup;
class Text;
}  // namespace engine

namespace battle {

class DamageLabelView : public engine::Component {
 public:
  DamageLabelView();
  ~DamageLabelView() override;

  void Play(const DamageLabel& label);
  void UpdateTimer(float dt);
  bool IsPlaying() const;
  float PlayedSeconds() const { return time; }
  // The label rises from this point while it plays.
  void PlaceAt(glm::vec2 screenPoint);
  // Returns what the label has covered and covers now, if it began at this point.
  engine::Rect AreaFrom(glm::vec2 screenPoint) const;

 private:
  float Rise() const;

  engine::Ref<engine::CanvasGroup> canvasGroup{this, "canvasGroup", engine::OnSelf};
  engine::Ref<engine::Text> number{this, "number"};
  engine::Ref<engine::Text> critical{this, "critical"};
  engine::Ref<engine::Text> deco{this, "deco"};  // "Weak", "Miss"…

  glm::vec2 size{0};  // of the visible texts, before scaling
  float time = 0, scale = 1, alpha = 1;
};

}  // namespace battle
