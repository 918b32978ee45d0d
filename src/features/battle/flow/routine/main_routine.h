// Mirrors a battle that the server runs: forwards events to the presenter, delays hits until they are due, and runs the
// clocks of the field. See docs/battle.md.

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

// The interface for the battle sequence.
class IMainRoutine {
 public:
  virtual ~IMainRoutine() = default;

  virtual int ReserveOperationCount() const = 0;  // hits that aren't shown yet
  virtual void Start(const std::vector<messages::DeckResponse>& enemies) = 0;
  // Tells the server that the local player is ready for the wave. Repeats this until the wave starts.
  virtual void WaveWait(uint8_t wave) = 0;
  // Returns when the deck may be removed: all its hits are shown, and the party isn't moving to the next wave.
  virtual engine::Task<> WaitForRetire(int16_t id) = 0;
  // Call this in each frame with the frame's time.
  virtual void Update(float deltaTime, IBattleUIController& battleUIController) = 0;
};

class MainRoutine final : public IMainRoutine, private engine::TaskOwner {
 public:
  // All references must outlive the routine.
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
    int16_t id;  // the deck that has caused the hit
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
  // Shared, because callbacks of the presenter hold a weak pointer to it.
  std::shared_ptr<std::vector<ReserveOperation>> reserveOperations = std::make_shared<std::vector<ReserveOperation>>();
  rx::CompositeDisposable waveWait;
  bool hasExited = false;
};

}  // namespace battle
