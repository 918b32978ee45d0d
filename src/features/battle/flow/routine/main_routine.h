// The client's mirror of a battle that the server runs: hands each event to the presenter, delays hits until their
// moment and keeps the field's clocks. See docs/battle.md.

#pragma once

#include <memory>
#include <vector>

#include "engine/task/task_owner.h"
#include "features/battle/flow/routine/main_routine_presenter.h"
#include "features/battle/flow/routine/routine_broker.h"
#include "features/battle/state/rules/server/battle_events.h"

namespace battle {

class AutoTalkInteractor;
class BattleFieldData;
class BrokerHolder;
class DisplayStatusApplyer;
class ISupportSkillInteractor;

// What the battle sequence calls.
class IMainRoutine {
 public:
  virtual ~IMainRoutine() = default;

  virtual int ReserveOperationCount() const = 0;  // hits that are booked and not shown yet
  virtual void Start(const std::vector<messages::DeckResponse>& enemies) = 0;
  // Tells the server that the local player is ready for the wave, again and again until it starts.
  virtual void WaveWait(uint8_t wave) = 0;
  // Until the deck can be removed: its hits are shown and the party is not on its way.
  virtual engine::Task<> WaitForRetire(int16_t id) = 0;
  virtual void Update(float deltaTime, IBattleUIController& battleUIController) = 0;  // every frame, in frame time
};

class MainRoutine final : public IMainRoutine, private engine::TaskOwner {
 public:
  // All of them outlive the routine.
  struct Collaborators {
    BattleFieldData& battleField;
    IMainRoutinePresenter& presenter;
    IMessagePresenter& messagePresenter;
    const DisplayStatusApplyer& displayStatusApplyer;
    IRoutineBroker& broker;
    const BrokerHolder& brokerHolder;
    AutoTalkInteractor& autoTalkInteractor;
    ISupportSkillInteractor& supportSkillInteractor;
    IBattleRepository& repository;
  };

  explicit MainRoutine(const Collaborators& collaborators);

  int ReserveOperationCount() const override { return static_cast<int>(reserveOperations->size()); }
  void Start(const std::vector<messages::DeckResponse>& enemies) override { with.presenter.Start(enemies); }
  void WaveWait(uint8_t wave) override;
  engine::Task<> WaitForRetire(int16_t id) override;
  void Update(float deltaTime, IBattleUIController& battleUIController) override;

 private:
  struct ReserveOperation {
    int16_t id;  // the deck that it is booked under
    messages::HitEffect hit;
    bool ownerIsPlayer;
    float remainingTime;
  };

  template <class T, class Handler>
  void On(realtime::EvCode code, Handler handler);
  template <class T>
  void Forward(realtime::EvCode code, void (IMainRoutinePresenter::*show)(const T&));
  void BindWaves();
  void BindSkills();
  void BindCharacters();

  void StartWave(uint8_t wave);
  engine::Task<> KeepSendingWave(uint8_t wave);
  engine::Task<> ExitBattle(messages::BattleExitResponse response);
  engine::Task<> InvokePassive(messages::PassiveInvokeResponse response);
  void InvokeSupportSkill(const messages::SkillInvokeResponse& response);

  OnHits BookUnder(int16_t id, bool ownerIsPlayer) const;
  bool IsPlayerDeck(int16_t id) const;
  void ApplyDueOperations(float dt);
  void TurnDecksToEnemies();

  Collaborators with;
  // Shared so that the presenter's callbacks can refer to it weakly.
  std::shared_ptr<std::vector<ReserveOperation>> reserveOperations = std::make_shared<std::vector<ReserveOperation>>();
  rx::CompositeDisposable waveWait;
  bool hasExited = false;
};

}  // namespace battle
