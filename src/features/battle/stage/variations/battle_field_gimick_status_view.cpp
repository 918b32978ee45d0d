/*
 * Shows life, messages and round gauges for one character. Setup creates the animated life label
 * and the gauges and has to run before SetHp, while LateUpdate advances the label and the
 * message's countdown.
 */
#include "features/battle/stage/variations/battle_field_gimick_status_view.h"

#include "engine/checked.h"
#include "engine/scene/instantiate.h"
#include "engine/text/format.h"
#include "features/battle/state/rules/battle_character_data.h"

namespace battle {

void BattleFieldGimickStatusView::Setup(const BattleCharacterData& data, int roundNum) {
  constexpr float kCountSeconds = 0.5f;
  playerName->SetText(data.characterName);
  // Setting the ratio first keeps the comparison in SetHp from taking the initial life for a loss.
  hpGauge->SetRatio(data.hp.DisplayRatio(), true);
  effectHp.emplace(*currentHp, data.hp.Current(), kCountSeconds);
  damageReaction->Initialize();
  SetHp(data.hp);
  // Gauges from an earlier Setup are kept: with two present and three rounds, one is added.
  while (std::ssize(listSkillView) < roundNum)
    listSkillView.emplace_back(&engine::InstantiateChild(*prefabBattleFieldSkillView, *transformCastSkillParent));
}

void BattleFieldGimickStatusView::SetHp(const Life& life) {
  // This has to come before the new ratio is set, or the loss could no longer be seen.
  if (hpGauge->GetRatio() > life.DisplayRatio()) damageReaction->Set();
  hpGauge->SetRatio(life.DisplayRatio(), false);
  effectHp.value().Set(life.Current());
  maxHp->SetText(engine::Format("/ {0:#,0}", life.Max()));
}

void BattleFieldGimickStatusView::SetStatusMessage(const std::string& text) {
  constexpr float kMessageSeconds = 3;
  statusMessage->SetText(text);
  messageTime = kMessageSeconds;
}

void BattleFieldGimickStatusView::SetCurrentRound(int round) {
  for (int i = 0; i < std::ssize(listSkillView); ++i) Round(i).SetCurrent(i == round);
}

BattleFieldSkillView& BattleFieldGimickStatusView::Round(int round) const { return *engine::At(listSkillView, round); }

void BattleFieldGimickStatusView::LateUpdate() {
  // The label doesn't exist until Setup has run.
  if (effectHp) effectHp->Update(FrameSeconds());
  messageTime = std::max(messageTime - FrameSeconds(), 0.f);
  statusMessage->Object().SetActive(messageTime > 0);
}

void BattleFieldGimickStatusView::Disabled() {
  if (effectHp && !Object().IsDestroyed()) effectHp->Disable();
}

}  // namespace battle
