// The results of operations. Each lies over the whole screen, on a blind, until the player closes it.

#pragma once

#include "audio/voice_helper.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "ui/messages/fighting_power_dialog_view.h"

namespace pmaster {
class Equipment;
}  // namespace pmaster

namespace items {

// The player's total power around an operation.
struct PowerChange {
  uint32_t before = 0, after = 0;
};

struct ResultVoice {
  audio::VoiceCategory category;
  uint32_t number;
};

class BlacksmithResultView : public engine::Component,
                             public engine::PointerDownHandler,
                             public engine::PointerClickHandler {
 public:
  engine::Button& CloseButton() const { return *closeButton; }
  // Replaces the line that the character says about a success.
  void SetSuccessVoice(ResultVoice voice) { successVoice = voice; }
  // Until then neither a tap nor the back key closes it, or the screen below.
  engine::Task<> WaitForTap();

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerClick(engine::PointerEvent& event) override;

 protected:
  // Ends with the entrance. The character of `speaker`, if it has one, comments on the outcome.
  engine::Task<> Appear(const std::string& caption, bool isSuccess, const pmaster::Equipment* speaker);
  void ShowPower(PowerChange power);
  void ActivateIfPowerChanged(PowerChange power);
  bool ShowsPower() const { return fightingPowerView->Object().IsActive(); }

 private:
  engine::Ref<engine::Text> resultCaption{this, "resultCaption"};
  engine::Ref<ui::FightingPowerDialogView> fightingPowerView{this, "fightingPowerView"};
  engine::Ref<engine::Button> closeButton{this, "closeButton"};
  ResultVoice successVoice{audio::VoiceCategory::OutGame, 22};
  rx::Guard backKey;
};

}  // namespace items
