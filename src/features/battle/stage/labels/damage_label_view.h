// A floating number or word that pops up, rises and fades out.

#pragma once

#include "engine/scene/component.h"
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
  void PlaceAt(glm::vec2 screenPoint);

 private:
  engine::Ref<engine::CanvasGroup> canvasGroup{this, "canvasGroup", engine::OnSelf};
  engine::Ref<engine::Text> number{this, "number"};
  engine::Ref<engine::Text> critical{this, "critical"};
  engine::Ref<engine::Text> deco{this, "deco"};  // "Weak", "Miss"…

  float time = 0, scale = 1;
};

}  // namespace battle
