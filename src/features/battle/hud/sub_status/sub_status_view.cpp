/*
 * Holds what the small deck panels share: visibility, messages and the target mark, and for
 * enemies also the name, conditions and break gauge. Visibility depends on two stored flags:
 * SetActive records the request, and the HP subscription made by Follow records whether the
 * character lives. A change of either passes both to ShowVisibility, which derived panels can
 * override. A new deck needs Reset before Follow, because Reset ends the subscription that Follow
 * makes.
 */
#include "features/battle/hud/sub_status/sub_status_view.h"

#include "engine/text/format.h"
#include "engine/tween/tween.h"
#include "engine/ui/rect_transform.h"
#include "features/battle/state/rules/battle_character_data.h"
#include "master/master_util.h"

namespace battle {

std::string SubStatusView::NameWithLevel(const BattleCharacterData& character) {
  const auto hiddenLevel = master::MasterUtil::GetConstantValue<int32_t>("hidden_monster_level", 999);
  // The level in the master data, 999 if there is none, marks monsters whose level is not shown.
  if (character.level == hiddenLevel) return character.characterName;
  return engine::Format("{0} Lv {1}", character.characterName, character.level);
}

void SubStatusView::Reset() {
  Dispose();
  // Withdraws the previous owner's request, so the panel waits for a new SetActive.
  isRequested = false;
  EnableTargetIcon(false);
}

void SubStatusView::Dispose() {
  // binding holds the subscriptions to the deck and life the one to the followed character. Both
  // have to end, or the old deck would still change the panel.
  binding.Clear();
  life.Clear();
}

void SubStatusView::Follow(const BattleCharacterData& character) {
  statusMessage->SetActive(false);
  fateCount->SetActive(false);
  // Assigning to the serial disposable ends the previous subscription, so only the latest
  // character decides isAlive. An HP of 1 counts as alive, 0 as dead.
  life = character.hp.ObserveCurrentChanged().Subscribe([this](int32_t current) {
    isAlive = current > 0;
    ShowVisibility(isRequested, isAlive);
  });
}

void SubStatusView::SetActive(bool active) {
  isRequested = active;
  ShowVisibility(isRequested, isAlive);
}

void SubStatusView::SetPosition(glm::vec2 position) {
  engine::RectTransform::Of(Object()).SetAnchoredPosition(position);
}

void SubStatusView::EnableTargetIcon(bool active) {
  if (!targetIcon) return;
  targetIcon->SetActive(active);
  if (active) targetIcon->Restart();
}

void SubStatusView::SetStatusMessage(const std::string& message) {
  if (!message.empty()) statusMessage->Show(message);
}

// The count is kept within two digits: 120 is shown as 99 and -1 as 0.
void SubStatusView::PlayFateCount(int count) { fateCount->Show(std::to_string(std::clamp(count, 0, 99))); }

void SubStatusViewEnemy::SetupEnemy(const BattleCharacterData& character, std::string name) {
  Reset();
  characterName->SetText(std::move(name));
  // Stops a fade that still runs for the previous enemy and makes the name opaque again.
  UpdateNameAlpha(false);
  conditionIcon->Setup();
  conditionPopup->Setup(false);
  if (breakGauge) SetupBreakGauge(character);
  Follow(character);
}

void SubStatusViewEnemy::SetupBreakGauge(const BattleCharacterData& character) {
  breakGauge->SetActive(character.HasBreakGauge());
  breakGauge->SetRatio(character.breakPoint.DisplayRatio(), true);
  breakGauge->SetBreakRecoverTime(character.breakPoint.breakRecoverTime);
  breakGauge->SetCurrentRecoveryTime(character.breakPoint.currentRecoveryTime.Value());
}

void SubStatusViewEnemy::UpdateNameAlpha(bool inBattle) {
  const auto setAlpha = [this](float alpha) { characterName->SetTint({1, 1, 1, alpha}); };
  // The running fade has to stop before the alpha is reset, or its next step would overwrite the
  // value.
  nameFade.Clear();
  setAlpha(1);
  if (!inBattle) return;
  auto fade = engine::Tween::FromTo(1.f, 0.f, 1, setAlpha);
  // The delay is 3 - 1 = 2 seconds and the fade takes 1, so the name is gone NameAlphaDelayTime
  // seconds after the call. nameFade keeps the tween so that the next call can stop it.
  nameFade = fade.SetDelay(NameAlphaDelayTime - 1).SetTarget(this).Play().Owned();
}

void SubStatusViewEnemy::SetBreakPoint(float ratio, bool isImmediate) {
  if (breakGauge) breakGauge->SetRatio(ratio, isImmediate);
}

void SubStatusViewEnemy::SetBreakState(bool isBreak) {
  if (breakGauge) breakGauge->SetBreakState(isBreak);
}

void SubStatusViewEnemy::SetCurrentRecoveryTime(float seconds) {
  if (breakGauge) breakGauge->SetCurrentRecoveryTime(seconds);
}

// Does nothing in layouts without a break gauge. Panels with further timed displays override it
// and call this version too.
void SubStatusViewEnemy::UpdateView(float dt) {
  if (breakGauge) breakGauge->OnUpdateGauge(dt);
}

}  // namespace battle
