// Takes the own player into the realtime battle that the war server has opened. If that fails, the war server is told.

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

  // All fighters wait in the room; the leader's entry begins the battle for them.
  void GoToBattleScene(const Battle& battle, bool isLeader, eTeam team, const BattleEntry& entry);
  void JoinToBattleScene(const Battle& battle, eTeam team, const realtime::messages::GvgIntrudeRequest& request);
  // That battle is over: the player waits for it no longer.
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
  std::string roomId;  // asked for, and neither left nor taken over by the battle scene
  rx::SerialDisposable entering, releasing;
  rx::CompositeDisposable subscriptions;
};

}  // namespace gvg
