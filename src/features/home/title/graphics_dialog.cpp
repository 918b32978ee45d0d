/*
 * Connects a group of radio buttons to the graphics tiers, with a button's index as its tier. A
 * selection changes only selectedQuality and the warning; the tier is applied when the player
 * decides, before observers are told. Show selects the current tier again, so an abandoned choice
 * doesn't remain.
 */
#include "features/home/title/graphics_dialog.h"

#include "app/settings/graphics_settings.h"
#include "engine/device/services.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "scene/back_key_event.h"
#include "ui/controls/radio_button_group.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace home {

GraphicsDialog::GraphicsDialog() = default;
GraphicsDialog::~GraphicsDialog() = default;

void GraphicsDialog::Started() {
  recommendedQuality = app::RecommendedTier(*engine::AppServices().device);
  const auto& choices = buttons->Buttons();
  for (int quality = 0; quality < static_cast<int>(choices.size()); ++quality) {
    subscriptions << choices[quality]->ObserveSelected().Subscribe([this, quality](auto) { Select(quality); });
  }
  // The weakest devices can't use the highest quality.
  if (recommendedQuality == 0) choices[choices.size() - 1]->SetInteractable(false);
  // Comes after the subscriptions and the recommendation, because Select needs both to replace the
  // initial -1 and to set the warning.
  choices[app::GraphicsSettings::CurrentTier()]->Select();
  subscriptions << decideButton->ObserveClick().Subscribe([this](auto) {
    app::GraphicsSettings::ChangeTier(selectedQuality);
    Hide();
    decided.OnNext({});
  });
}

void GraphicsDialog::Select(int quality) {
  selectedQuality = quality;
  // With a recommendation of 1, the tiers 2 and 3 show the warning.
  warning->SetActive(quality > recommendedQuality);
}

void GraphicsDialog::Show() {
  buttons->Buttons()[app::GraphicsSettings::CurrentTier()]->Select();
  Main->Object().SetActive(true);
  Main->PlayAnimationForEnter().Forget();
  backKey = scene::BackKeyEvent::PushEventListenerOnBackKeyClicked([this] { Hide(); });
}

void GraphicsDialog::Hide() {
  Main->Object().SetActive(false);
  // Releases the back key, which a hidden dialog must not take.
  backKey.Clear();
}

}  // namespace home
