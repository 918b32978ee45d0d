/*
 * Shows the state of a skill on its button. `Initialize` sets what stays fixed, and `BindTo` maps
 * each event of the model to a change of the button, the glows or the overlays. Clicks and long
 * presses are only passed on as observables, so the decision to use a skill is made elsewhere.
 */
#include "features/battle/commands/buttons/command_skill_view.h"

#include "app/text/number_text.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/battle/commands/buttons/command_glow.h"
#include "features/battle/state/rules/commands/button_models.h"
#include "ui/buttons/long_press.h"
#include "ui/visibility/view_thinner.h"

namespace battle {

CommandSkillView::CommandSkillView() = default;
CommandSkillView::~CommandSkillView() = default;

void CommandSkillView::Initialize(int mp, int lv, const engine::TexturePtr& texture) {
  // Without a texture, the icon keeps its present image.
  if (texture) icon->SetTexture(texture);
  mpCost->SetText(app::ToSymbolNumber(mp));
  mpRoot->SetActive(mp != 0);
  level->SetText(std::to_string(lv));
}

void CommandSkillView::BindTo(const SkillModel& model, rx::CompositeDisposable& bindings) {
  bindings << model.ObserveEnabled().Subscribe([this](rx::Unit) { SetEnabled(true); });
  bindings << model.ObserveDisabled().Subscribe([this](rx::Unit) { SetEnabled(false); });
  bindings << model.ObserveReady().Subscribe([this](rx::Unit) { button->SetInteractable(true); });
  // Casting blocks further clicks until the model reports ready, execution or another change that
  // enables the button. The execute glow of an earlier use is stopped so that it doesn't overlap
  // the cast glow.
  bindings << model.ObserveCast().Subscribe([this](rx::Unit) {
    button->SetInteractable(false);
    executeGlow->Stop();
    castGlow->Play();
  });
  bindings << model.ObserveCastExit().Subscribe([this](rx::Unit) { castGlow->Stop(); });
  bindings << model.ObserveExecute().Subscribe([this](rx::Unit) {
    button->SetInteractable(true);
    executeGlow->Play();
  });
  bindings << model.ObserveCoolTimeStarted().Subscribe([this](rx::Unit) { chargedGlow->Stop(); });
  bindings << model.ObserveCoolTimeExit().Subscribe([this](rx::Unit) { chargedGlow->Play(); });
  // The overlay shows the time that remains: at 0.25 done it covers 0.75 of the icon, and at 1 it
  // is gone.
  bindings << model.ObserveCoolTimeProgress().Subscribe([this](float done) { coolTimeView->SetFillAmount(1 - done); });
  bindings << model.ObserveCanReserve().Subscribe([this](bool can) { canReserveGlow->SetActive(can); });
  bindings << model.ObserveReserveNumber().Subscribe([this](int number) { SetReserveNumber(number); });
  bindings << model.ObserveSeal().Subscribe([this](bool isSealed) { seal->SetActive(isSealed); });
}

rx::Observable<rx::Unit> CommandSkillView::ObserveClick() const { return button->ObserveClick(); }
rx::Observable<bool> CommandSkillView::ObserveLongPress() const { return ui::LongPress::Of(*button).Observe(); }

void CommandSkillView::SetEnabled(bool enabled) {
  // Remembered so that `SetReserveNumber` can restore the right state when a reservation ends.
  isEnabled = enabled;
  button->SetInteractable(enabled);
  thinner->SetThin(!enabled);
}

// A number of 0 means not reserved. With 2, the button shows "2" and can't be clicked; back at 0,
// the number disappears and the button reacts again only if the skill is enabled.
void CommandSkillView::SetReserveNumber(int number) {
  button->SetInteractable(number == 0 && isEnabled);
  reservedNumberRoot->SetActive(number > 0);
  reservedNumber->SetText(std::to_string(number));
}

void CommandSkillEmptyView::Initialize(bool isLock) { lockIcon->SetActive(isLock); }

}  // namespace battle
