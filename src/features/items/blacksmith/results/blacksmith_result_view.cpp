#include "features/items/blacksmith/results/blacksmith_result_view.h"

#include "audio/voice_helper.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/ui/theme.h"
#include "scene/back_key_event.h"
#include "ui/effects/appear_animation.h"

namespace items {

engine::Task<> BlacksmithResultView::Appear(const std::string& caption, bool isSuccess,
                                            const pmaster::Equipment* speaker) {
  constexpr uint32_t kFailedVoice = 16;
  resultCaption->SetText(caption);
  resultCaption->SetColor(engine::ThemeColor(isSuccess ? "warning" : "muted"));
  closeButton->SetInteractable(false);
  backKey = scene::BackKeyEvent::IgnoreClick();
  if (speaker && isSuccess) audio::VoiceHelper::PlayCharacter(*speaker, successVoice.category, successVoice.number);
  if (speaker && !isSuccess) audio::VoiceHelper::PlayCharacter(*speaker, audio::VoiceCategory::Adv, kFailedVoice);
  co_await ui::UntilAppeared(Object());
}

void BlacksmithResultView::ShowPower(PowerChange power) {
  fightingPowerView->SetValue(static_cast<int>(power.before), static_cast<int>(power.after));
}

void BlacksmithResultView::ActivateIfPowerChanged(PowerChange power) {
  fightingPowerView->Object().SetActive(power.before != power.after);
  ShowPower(power);
}

engine::Task<> BlacksmithResultView::WaitForTap() {
  closeButton->SetInteractable(true);
  const rx::Guard closing(scene::BackKeyEvent::RedirectTo(*closeButton));
  bool isTapped = false;
  const rx::Guard listening(closeButton->ObserveClick().Subscribe([&isTapped](auto) { isTapped = true; }));
  co_await engine::Until([&isTapped] { return isTapped; });
}

// A press that began during the entrance would close the result before it was read.
void BlacksmithResultView::OnPointerDown(engine::PointerEvent& event) {
  if (!closeButton->IsUsable()) event.eligibleForClick = false;
}

// A tap anywhere presses the button, except on a list.
void BlacksmithResultView::OnPointerClick(engine::PointerEvent& event) {
  if (event.hit == &Object() && closeButton->IsUsable()) closeButton->Click();
}

}  // namespace items
