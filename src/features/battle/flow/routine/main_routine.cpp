/*
 * Drives the client's view of a battle from two inputs, the room's events and the frame update.
 * The constructor subscribes to the events, whose handlers call the presenter, start tasks or book
 * hits in a shared queue. Update counts the booked hits down, shows the due ones through the
 * display applyer and advances the field's clocks. The field's status gates this: hits stand still
 * while the battle initialises or moves to a wave. WaveWait and StartWave form a handshake, in
 * which the ready signal is repeated until the start arrives.
 */
#include "features/battle/flow/routine/main_routine.h"

#include <algorithm>
#include <cmath>

#include "app/busy/connect_indicator.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "features/battle/flow/routine/auto_talk_interactor.h"
#include "features/battle/flow/routine/broker_holder.h"
#include "features/battle/flow/routine/display_status_applyer.h"
#include "features/battle/flow/routine/support_skill_interactor.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "figures/time/time_manager.h"
#include "net/errors/error_handlers.h"
#include "realtime/service/multiplay_manager.h"

namespace battle {
namespace {

using realtime::ByteChanges;
using realtime::EvCode;
using realtime::ShortChanges;

constexpr double kWaveResendSeconds = 3;

// An infinite interval would prevent the end of the battle.
float DelayOf(const messages::HitEffect& hit) { return std::isfinite(hit.interval) ? hit.interval : 0; }

// Shows the "connecting" sign, which is hidden at the end of a battle, if the reply is late.
engine::Task<> ShowLateReply() {
  constexpr double kPatience = 3;
  // The caller disposes this task when the reply arrives, so a reply after two seconds never lets
  // the sign appear.
  co_await engine::Seconds(kPatience);
  app::ConnectIndicator::Instance().Off(app::ConnectIndicatorMask::Hide);
}

}  // namespace

MainRoutine::MainRoutine(const Collaborators& collaborators) : with(collaborators) {
  BindWaves();
  BindSkills();
  BindCharacters();
}

// Message types arrive as shared pointers and are dereferenced here, so handlers get a plain
// reference. A handler that needs the message after it returns must copy it.
template <class T, class Handler>
void MainRoutine::On(EvCode code, Handler handler) {
  subscriptions << OfCode<T>(with.broker.ObserveEvents(), code).Subscribe([handler](const EventContent<T>& content) {
    if constexpr (realtime::IsMessage<T>) {
      handler(*content);
    } else {
      handler(content);
    }
  });
}

// T is deduced from the parameter of the presenter function, so that parameter decides how the
// event's content is read.
template <class T>
void MainRoutine::Forward(EvCode code, void (IMainRoutinePresenter::*show)(const T&)) {
  On<T>(code, [this, show](const T& content) { (with.presenter.*show)(content); });
}

void MainRoutine::BindWaves() {
  On<uint8_t>(EvCode::BattleWaveStart, [this](uint8_t wave) { StartWave(wave); });
  Forward(EvCode::BattleWaveEnd, &IMainRoutinePresenter::WaveEnd);
  On<messages::BattleExitResponse>(EvCode::BattleExit, [this](const auto& response) { Run(ExitBattle(response)); });
  On<messages::DropRewardResponse>(
      EvCode::DropReward, [this](const auto& drop) { with.presenter.DropReward(drop.characterId, drop.boxColors); });
}

void MainRoutine::BindSkills() {
  Forward(EvCode::SkillActivate, &IMainRoutinePresenter::ActivateSkill);
  Forward(EvCode::SkillMove, &IMainRoutinePresenter::MoveSkill);
  Forward(EvCode::SkillCool, &IMainRoutinePresenter::CoolSkill);
  Forward(EvCode::SkillSeal, &IMainRoutinePresenter::SealSkill);
  Forward(EvCode::SkillCancel, &IMainRoutinePresenter::CancelSkill);
  On<int16_t>(EvCode::ReturnPhase, [this](int16_t id) { with.presenter.ReturnPhase(id); });
  // The multiplayer broker throws on clients other than the master, so this relies on the
  // presenter emitting only there.
  subscriptions << with.presenter.ObserveMoveEnd().Subscribe([this](int16_t id) { with.broker.PublishMoveEnd(id); });
  subscriptions << with.presenter.ObserveReturnEnd().Subscribe(
      [this](int16_t id) { with.broker.PublishReturnEnd(id); });

  On<messages::SkillInvokeResponse>(EvCode::SkillInvoke, [this](const auto& response) {
    // The presenter gets the booking function and decides when the hits of each skill unit enter
    // the queue. Potions and single hits below are booked at once instead.
    with.presenter.InvokeSkill(response, BookUnder(response.id, IsPlayerDeck(response.id)));
  });
  On<messages::PossessionReleaseResponse>(EvCode::PossessionRelease, [this](const auto& response) {
    with.presenter.PossessionRelease(response, BookUnder(response.id, IsPlayerDeck(response.id)));
  });
  On<messages::PotionInvokeResponse>(EvCode::PotionInvoke, [this](const auto& response) {
    with.presenter.InvokePotion(response);
    // Files each hit under its target, so it is the target's removal that waits for it in
    // WaitForRetire.
    for (const auto& hit : response.hitEffects) BookUnder(hit.targetId, false)({hit});
  });
  On<messages::HitEffect>(EvCode::HitEffect, [this](const messages::HitEffect& hit) {
    with.presenter.HitEffect(hit);
    BookUnder(hit.targetId, false)({hit});
  });

  subscriptions << with.supportSkillInteractor.BindOnSupport();
  subscriptions << with.supportSkillInteractor.ObserveSupportSkill().Subscribe(
      [this](const auto& response) { InvokeSupportSkill(*response); });
  // The holder replays passives that came during loading, and InvokePassive keeps each one back
  // until a wave is being fought.
  subscriptions << with.brokerHolder.ObservePassiveInvoke().Subscribe(
      [this](const auto& response) { Run(InvokePassive(*response)); });
}

void MainRoutine::BindCharacters() {
  Forward(EvCode::Switch, &IMainRoutinePresenter::Switch);
  Forward(EvCode::BreakRecoveryTimeSync, &IMainRoutinePresenter::SyncBreakCurrentRecoveryTime);
  Forward(EvCode::CharacterPropertyChanged, &IMainRoutinePresenter::CharacterPropertyChanged);
  Forward(EvCode::CharacterPropertySync, &IMainRoutinePresenter::CharacterPropertySync);
  Forward(EvCode::CharacterAccumPropertyChanged, &IMainRoutinePresenter::CharacterAccumPropertyChanged);
  Forward(EvCode::CharacterAccumPropertySync, &IMainRoutinePresenter::CharacterAccumPropertySync);

  // Handles each map separately, because one may be about a character that is gone.
  On<std::vector<ByteChanges>>(EvCode::CharacterPropertyChangedArray, [this](const auto& maps) {
    for (const auto& map : maps) engine::RunContained([&] { with.presenter.CharacterPropertyChanged(map); });
  });
  On<std::vector<ShortChanges>>(EvCode::CharacterAccumPropertyChangedArray, [this](const auto& maps) {
    for (const auto& map : maps) engine::RunContained([&] { with.presenter.CharacterAccumPropertyChanged(map); });
  });
}

void MainRoutine::WaveWait(uint8_t wave) {
  // Ends the message and the resending of an earlier call first, or two loops could keep sending
  // different waves.
  waveWait.Clear();
  const bool changed = with.broker.PublishWaveWait(wave);
  const BattleStatus status = with.battleField.Status();
  // Reserved only between waves, not during the first load, and only if the wave differs from the
  // one sent last.
  if (changed && status == BattleStatus::MoveWave) waveWait << with.messagePresenter.ReserveWaitForOtherPlayerMessage();
  if (status == BattleStatus::Initialize || status == BattleStatus::MoveWave) waveWait << KeepSendingWave(wave).Owned();
}

// Waits before the first send, because WaveWait has just sent the same wave. The loop ends when
// the player is no longer in a party, or when waveWait is cleared.
engine::Task<> MainRoutine::KeepSendingWave(uint8_t wave) {
  while (true) {
    co_await engine::Seconds(kWaveResendSeconds);
    if (!realtime::MultiplayManager::InParty()) co_return;
    with.broker.PublishWaveWait(wave);
  }
}

void MainRoutine::StartWave(uint8_t wave) {
  if (hasExited || with.battleField.Status() == BattleStatus::Exit) {
    return engine::LogWarning(engine::Format("Wave {0} started after the battle had ended.", wave));
  }
  // Ignores late and repeated starts: they would end the wait for the next wave, or allow input during the change.
  const int current = with.battleField.CurrentWaveNumber();
  // If the current wave is 2, a start of wave 1 is skipped in any status, and a start of wave 2
  // only in BattleEndWait. A start of wave 3 passes.
  if (wave < current || (wave == current && with.battleField.Status() == BattleStatus::BattleEndWait)) {
    return engine::LogWarning(engine::Format("Skipped the start of wave {0}, which is over.", wave));
  }
  // Stops the resending and a message that is still pending. A message already on the screen needs
  // the separate call to hide it.
  waveWait.Clear();
  with.messagePresenter.HideWaitForOtherPlayerMessage();
  with.battleField.SetStatus(BattleStatus::Battle);
  // Restarts with each accepted start, while totalBattleTime runs on across the waves.
  with.battleField.battleTime = 0;
  if (wave == 1) with.autoTalkInteractor.Start();
}

// Takes the response by value, because the task goes on after the event that delivered it is gone.
engine::Task<> MainRoutine::ExitBattle(messages::BattleExitResponse response) {
  // Sets the flag before the first wait, so a second exit event that comes during the request
  // finds it set.
  if (std::exchange(hasExited, true)) {
    engine::LogWarning("The battle's exit was reported twice.");
    co_return;
  }
  const auto hideSign = [this] {
    subscriptions << app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::Hide);
  };
  hideSign();
  // Keeping the result in subscriptions ties the leaving of the room to the routine's lifetime,
  // not to this function.
  subscriptions << with.broker.PublishBattleExit();
  // The client has left the room, so the battle must end even if the request fails.
  BattleClearPtr battleClear;
  std::exception_ptr problem;
  try {
    // Leaving the block disposes the delayed task, whether the request returned or threw.
    const rx::Guard waiting(ShowLateReply().Owned());
    battleClear = co_await with.repository.Clear(response.roomId);
  } catch (...) {
    // C++ doesn't allow co_await inside a catch block, so the exception is stored and reported
    // below.
    problem = std::current_exception();
  }
  // ShowLateReply may have let the sign appear during the request, so it is hidden again before
  // the report and the result.
  hideSign();
  // The exit waits until the report is finished, then goes on with a null battleClear.
  if (problem) co_await net::ReportFailure(problem);
  with.presenter.Exit(response.resultType, battleClear);
  using enum messages::BattleResultType;
  if (response.resultType == Win || response.resultType == WinBossHpRate) with.autoTalkInteractor.Win();
}

engine::Task<> MainRoutine::InvokePassive(messages::PassiveInvokeResponse response) {
  co_await engine::Until([this] { return with.battleField.Status() == BattleStatus::Battle; });
  with.presenter.InvokePassive(response);
}

void MainRoutine::InvokeSupportSkill(const messages::SkillInvokeResponse& response) {
  const OnHits book = BookUnder(response.id, false);
  // Copies the owner and the skill id, because the callback may run after the response is gone.
  // Hits on the owner itself are logged and dropped.
  with.presenter.SupportSkill(response, [book, owner = response.id, skillId = response.skillId](const auto& hits) {
    for (const auto& hit : hits) {
      if (hit.targetId != owner) {
        book({hit});
        continue;
      }
      engine::LogInfo(engine::Format("Support owner can't target. skill:{0} target:{1} type:{2}", skillId, hit.targetId,
                                     engine::EnumName(hit.type)));
    }
  });
}

// Captures the queue weakly and not the routine itself, so the presenter may keep the callback for
// longer than the routine lives. The id is the one that WaitForRetire looks for.
OnHits MainRoutine::BookUnder(int16_t id, bool ownerIsPlayer) const {
  return [weakQueue = std::weak_ptr(reserveOperations), id, ownerIsPlayer](const auto& hits) {
    const auto queue = weakQueue.lock();
    if (!queue) return;
    for (const auto& hit : hits) queue->push_back({id, hit, ownerIsPlayer, DelayOf(hit)});
  };
}

bool MainRoutine::IsPlayerDeck(int16_t id) const {
  const auto deck = with.battleField.FindDeck(id);
  // An id without a deck counts as not the player's.
  return deck && deck->IsPlayer();
}

engine::Task<> MainRoutine::WaitForRetire(int16_t id) {
  // Looks for the id under which hits were booked, not for their target. A skill's hit on this
  // deck by another deck doesn't hold it back, and is dropped when due if the target is gone.
  co_await engine::Until([this, id] {
    return std::ranges::find(*reserveOperations, id, &ReserveOperation::id) == reserveOperations->end();
  });
  co_await engine::Until([this] { return with.battleField.Status() != BattleStatus::MoveWave; });
}

void MainRoutine::Update(float deltaTime, IBattleUIController& battleUIController) {
  auto& field = with.battleField;
  // Hits and clocks run in scaled time: a frame of 0.02 seconds at a scale of 2 counts as 0.04.
  const float dt = deltaTime * figures::TimeManager::NormalizedBattleLogicScale();
  // Due hits are still shown in the other statuses, such as BattleEndWait, so the last hits of a
  // wave can finish.
  if (field.Status() != BattleStatus::Initialize && field.Status() != BattleStatus::MoveWave) {
    ApplyDueOperations(dt);
    TurnDecksToEnemies();
    with.presenter.DecrementSlowTime(dt);
  }
  if (field.Status() == BattleStatus::Battle) {
    field.battleTime += dt;
    // Like the server, stops the clock during tutorials and while all allies are dead.
    const bool isWaiting = field.isHeld || field.HasAllyTeamFallen();
    if (!isWaiting) field.totalBattleTime = field.totalBattleTime.Value() + dt;
    battleUIController.Update(dt);
  } else if (field.Status() == BattleStatus::MoveWave) {
    field.moveTime += dt;
  }
}

// Uses an index, because showing a hit may end a skill, which adds more hits.
void MainRoutine::ApplyDueOperations(float dt) {
  auto& queue = *reserveOperations;
  // The index moves on only past a hit that stays, since an erase shifts the next one into its
  // place. Hits added meanwhile land at the end and are counted down in the same pass.
  for (size_t i = 0; i < queue.size();) {
    queue[i].remainingTime -= dt;
    // A delay of 0.5 with steps of 0.2 leaves 0.3, then 0.1, then falls below 0, so the hit is
    // shown in the third update. A delay of 0 is due in the first.
    if (queue[i].remainingTime > 0) {
      ++i;
      continue;
    }
    // Removes the hit first, so that a hit that throws isn't repeated in each frame.
    const ReserveOperation due = queue[i];
    queue.erase(queue.begin() + static_cast<std::ptrdiff_t>(i));
    // The target is looked up only now, as it may have left the field during the delay. Its hit is
    // then dropped.
    if (const auto target = with.battleField.FindCharacter(due.hit.targetId, due.hit.targetIndex)) {
      engine::RunContained([&] { with.displayStatusApplyer.Apply(*target, due.hit, due.ownerIsPlayer); });
    }
  }
}

void MainRoutine::TurnDecksToEnemies() {
  for (const auto& team : with.battleField.Teams()) {
    for (const auto& deck : team.Decks()) {
      // Skips decks whose target id matches no deck on the field.
      if (with.battleField.FindDeck(deck->target.enemyId.Value())) with.presenter.TurnToEnemy(deck->id);
    }
  }
}

}  // namespace battle
