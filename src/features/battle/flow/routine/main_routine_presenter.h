// The screen's side of the main routine. If a function throws, the error is logged and the event is skipped.

#pragma once

#include <functional>
#include <vector>

#include "engine/rx/observable.h"
#include "features/battle/state/requests/battle_repository.h"
#include "realtime/events/content.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

namespace messages = realtime::messages;

// Adds the hits of a skill unit to the queue. Does nothing after the routine is destroyed.
using OnHits = std::function<void(const std::vector<messages::HitEffect>&)>;

class IMainRoutinePresenter {
 public:
  virtual ~IMainRoutinePresenter() = default;

  // These functions control the battle sequence, which changes the status.
  virtual void Start(const std::vector<messages::DeckResponse>& enemies) = 0;
  virtual void WaveEnd(const messages::NextWaveReponse& response) = 0;
  // `battleClear` is null in the demo battle, and if the request to the game server has failed.
  virtual void Exit(messages::BattleResultType result, const BattleClearPtr& battleClear) = 0;

  virtual void ActivateSkill(const messages::SkillActivateResponse& response) = 0;
  virtual void MoveSkill(const messages::SkillActivateResponse& response) = 0;
  virtual void CoolSkill(const messages::SkillCoolResponse& response) = 0;
  virtual void SealSkill(const messages::SkillSealResponse& response) = 0;
  virtual void CancelSkill(const messages::SkillCancelResponse& response) = 0;
  // These functions call `onHits` for each skill unit when its hits are due.
  virtual void InvokeSkill(const messages::SkillInvokeResponse& response, OnHits onHits) = 0;
  virtual void PossessionRelease(const messages::PossessionReleaseResponse& response, OnHits onHits) = 0;
  virtual void SupportSkill(const messages::SkillInvokeResponse& response, OnHits onHits) = 0;
  // The routine adds the hits of these events to the queue by itself.
  virtual void InvokePotion(const messages::PotionInvokeResponse& response) = 0;
  virtual void HitEffect(const messages::HitEffect& hit) = 0;

  virtual void DropReward(int16_t id, const std::vector<uint8_t>& boxColors) = 0;
  virtual void ReturnPhase(int16_t id) = 0;
  virtual void Switch(const messages::SwitchResponse& response) = 0;
  virtual void InvokePassive(const messages::PassiveInvokeResponse& response) = 0;
  virtual void SyncBreakCurrentRecoveryTime(const messages::BreakRecoveryTimeResponse& response) = 0;

  virtual void CharacterPropertyChanged(const realtime::ByteChanges& changes) = 0;
  virtual void CharacterPropertySync(const realtime::ByteChanges& state) = 0;
  virtual void CharacterAccumPropertyChanged(const realtime::ShortChanges& changes) = 0;
  virtual void CharacterAccumPropertySync(const realtime::ShortChanges& state) = 0;

  // Called in each frame during the battle.
  virtual void TurnToEnemy(int16_t id) = 0;
  virtual void DecrementSlowTime(float dt) = 0;

  // Emit deck ids, and only on the master client.
  virtual rx::Observable<int16_t> ObserveMoveEnd() = 0;
  virtual rx::Observable<int16_t> ObserveReturnEnd() = 0;
};

class IMessagePresenter {
 public:
  virtual ~IMessagePresenter() = default;

  // Shows the message after three seconds, unless the result is disposed before.
  virtual rx::Disposable ReserveWaitForOtherPlayerMessage() = 0;
  virtual void HideWaitForOtherPlayerMessage() = 0;
};

class IBattleUIController {
 public:
  virtual ~IBattleUIController() = default;

  virtual void Update(float dt) = 0;  // in seconds of battle logic, only while a wave is fought
};

}  // namespace battle
