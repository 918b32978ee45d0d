// The calendar of a login bonus, with stamps on the received days and a frame around today. Of a long calendar, only
// the four weeks around today show.

#pragma once

#include "engine/scene/component.h"
#include "features/home/hub/rules/login_bonus.h"

namespace common {
class BonusIconView;
}
namespace engine {
class CanvasGroup;
class Text;
}  // namespace engine
namespace ui {
class AssetBundleImage;
}

namespace home {

// A day of the calendar.
class LoginBonusView : public engine::Component {
 public:
  enum class State { Received, Today, Tomorrow, Later };

  LoginBonusView();
  ~LoginBonusView() override;

  // `day` counts from 1.
  void Show(uint32_t day, bool isEndOfRow, const common::Bonus& bonus, State state);
  void Stamp();
  engine::Task<> PlayClearAnimationAsync();

 private:
  engine::Ref<engine::Text> dayText{this, "dayText"};
  engine::Ref<engine::CanvasGroup> canvasGroup{this, "canvasGroup"};
  engine::Ref<common::BonusIconView> bonusIconView{this, "bonusIconView"};
  engine::Ref<engine::SceneObject> clearEffectObject{this, "clearEffectObject"};
  engine::Ref<engine::SceneObject> selectEffectObject{this, "selectEffectObject"};
  engine::Ref<engine::SceneObject> nextIndicator{this, "nextIndicator"};
};

class LoginBonusBoardView : public engine::Component {
 public:
  LoginBonusBoardView();
  ~LoginBonusBoardView() override;

  void Show(const LoginBonus& bonus);
  // Null if the calendar doesn't contain today.
  LoginBonusView* Today() const { return today.Get(); }

 private:
  void ShowDays(const LoginBonus& bonus);

  engine::Ref<ui::AssetBundleImage> backgroundImage{this, "backgroundImage"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Text> noteText{this, "noteText"};
  engine::Ref<engine::Text> remainingDayText{this, "remainingDayText"};
  engine::Ref<engine::SceneObject> days{this, "days"};
  engine::Template<LoginBonusView> dayTemplate{this, "dayTemplate"};
  engine::Weak<LoginBonusView> today;
};

}  // namespace home
