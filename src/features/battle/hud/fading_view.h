// A view that appears for a moment: it pops in, stays, fades out and hides itself.

#pragma once

#include "features/battle/hud/hud_widget.h"

namespace battle {

class FadingView : public HudWidget {
 public:
  void Restart();
  bool IsShown() const { return Object().IsActive(); }

 private:
  void LateUpdate() override;
  void ShowTime();

  engine::Setting<float> animationLength{this, "animationLength", 1.5f};
  engine::Setting<float> startScale{this, "startScale", 1};
  engine::Setting<bool> followsBattleSpeed{this, "followsBattleSpeed"};
  float time = 0;
};

class FadingText : public FadingView {
 public:
  void Show(std::string value);
  void SetColor(const engine::Color& color) { text->SetColor(color); }

 private:
  engine::Ref<engine::Text> text{this, "text"};
};

// Returns the next entry of a pool in turn, and moves it in front of the others.
template <class T>
T& NextInPool(const engine::RefList<T>& pool, size_t& index) {
  T& entry = *pool[index];
  index = (index + 1) % pool.size();
  entry.Object().MoveToFront();
  return entry;
}

}  // namespace battle
