// Takes the own player into the realtime battle that the war server has opened. If that fails, it tells the war server.

#pragma once

#include "features/battle/entry/battle_entry_presenter.h"
#include "features/battle/entry/gvg/gvg_battle_entry.h"
#include "features/gvg/field/rules/battle_entry.h"

namespace gvg {

class BattleInteractionAdapter {
 public:
  BattleInteractionAdapter();
  ~BattleInteractionAdapter();
  BattleInteractionAdapter(const BattleInteractionAdapter&) = delete;
  BattleInteractionAdapter& operator=(const BattleInteractionAdapter&) = delete;

  // All fighters wait in the room until the leader's entry begins the battle.
  void GoToBattleScene(const Battle& battle, bool isLeader, eTeam team, const BattleEntry& entry);
  void JoinToBattleScene(const Battle& battle, eTeam team, const realtime::messages::GvgIntrudeRequest& request);
  // Stops waiting for this battle, because it has ended.
  void ReleaseStandby(int battleId);

 private:
  using Entry = std::function<engine::Task<>()>;
  void Begin(const Battle& battle, Entry enter);
  engine::Task<> EnterOnceFree(Entry enter);
  engine::Task<> LeaveRoom();
  void BattleFailed();

  battle::BattleEntryPresenter presenter{{.transition = battle::BattleSceneTransition::Gvg}};
  battle::GvgBattleEntryInteractor interactor{presenter};
  battle::GvgBattleEntryErrorTrackerCreator trackers;
  std::optional<int> awaitedBattleId;
  std::string roomId;  // the room that was requested, until it is left or the battle scene takes it over
  rx::SerialDisposable entering, releasing;
  rx::CompositeDisposable subscriptions;
};

}  // namespace gvg
