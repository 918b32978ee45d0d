// The view after the player's deck has fallen or the player has given up: an offer to continue, the countdown to a
// raid's retry, or the defeat with a tip.

#pragma once

#include "engine/values/date_time.h"
#include "features/battle/hud/failure/continue_button_view.h"
#include "ui/images/asset_bundle_image.h"

namespace battle {

class BattleFailureView : public HudWidget {
 public:
  // LoseClear: a defeat after which the battle counts as cleared.
  enum class Type : uint8_t { Continue, RetryWait, Lose, LoseClear, Retire };

  void Setup();  // hides the view and chooses a tip for this battle
  void SetActiveRetire(bool active) { allowsRetire = active; }
  ContinueButtonView& ContinueButtons() const { return *continueButtonView; }

  void SetAdvice(std::string value) { advice = std::move(value); }  // shown with the next defeat; may be empty
  void ShowContinue();
  void ShowLose(bool clear) { Show(clear ? Type::LoseClear : Type::Lose); }
  void ShowRetire() { Show(Type::Retire); }
  void ShowRetry(int seconds);  // shows Lose after the countdown
  void Hide() { SetActive(false); }

  bool IsTapWaited() const;                       // true when the defeat has been shown long enough to read it
  bool IsFinished() const { return isFinished; }  // true after a tap
  rx::Observable<rx::Unit> OnClickContinue() const { return continueButtonView->OnClickContinue(); }
  rx::Observable<rx::Unit> ObserveRetireClick() const { return retireButton->ObserveClick(); }

 private:
  void Created() override;
  void Update() override;
  void Show(Type type);
  void ShowNote(const std::string& term);
  void RefreshContinue();
  void CountDown(float seconds);

  engine::Ref<engine::Text> title{this, "title"};
  engine::Ref<engine::Text> note{this, "note"};
  engine::Ref<engine::Text> textTime{this, "textTime"};
  engine::Ref<ui::AssetBundleImage> tips{this, "tips"};
  engine::Ref<ContinueButtonView> continueButtonView{this, "continueButtonView"};
  engine::Ref<engine::Button> retireButton{this, "retireButton"};
  engine::Ref<engine::Button> tapButton{this, "tapButton"};

  Type currentShowType = Type::Continue;
  bool allowsRetire = true;
  bool isFinished = false;
  std::string advice;
  uint32_t tipResourceId = 0;  // 0: no tip
  float retryTimer = 0;
  float shownSeconds = 0;
  engine::DateTime prevUpdateContinueTime;
  rx::SerialDisposable fading;
};

}  // namespace battle
