// Turns a menu's requests into a battle. The menu keeps a model, a presenter and the interactor, in this order:
//
//   SingleBattleEntryModel model;
//   BattleEntryPresenter presenter;
//   PvESingleBattleEntryInteractor entry{model, presenter};
//
//   model.SelectStage({stage});   // preloads
//   model.SelectSingleEntry();    // ends in the battle scene, or in a dialog and outside any room

#pragma once

#include "engine/task/task_owner.h"
#include "features/battle/entry/battle_entry_presenter.h"
#include "features/battle/entry/preload/stage_preloader.h"
#include "features/battle/entry/rules/entry_models.h"

namespace battle {

class MultiBattleEntry;

class BattleEntryInteractor : public engine::TaskOwner {
 public:
  // Both come before the presenter's reaction, which may leave the scene and so destroy the interactor.
  rx::Observable<BattleArgsPtr> ObserveEntered() const { return entered; }
  rx::Observable<rx::Unit> ObserveFailed() const { return failed; }

 protected:
  enum class Room { Own, Party };  // a party's room is not left when the entry fails
  using Send = std::function<engine::Task<bool>()>;

  BattleEntryInteractor(IBattleEntryPresenter& presenter, Room room);
  ~BattleEntryInteractor();

  void FollowStage(const StageSelectModel& model, std::function<bool()> withNpc = {});
  // `send` tells whether the request went out. Nothing happens while no stage is selected.
  void Request(Send send);
  engine::Task<> WaitForPreload() const { return preloader.Progress().WaitUntilCompleted(); }
  void StopWaiting();

  EntryStage stage;

 private:
  engine::Task<> Attempt(Send send);

  IBattleEntryPresenter& presenter;
  const Room room;
  StagePreloader preloader;
  rx::Subject<BattleArgsPtr> entered;
  rx::Subject<rx::Unit> failed;
  rx::SerialDisposable attempt;
  bool isWaiting = false;  // for the battle of the last request
};

class PvESingleBattleEntryInteractor final : public BattleEntryInteractor {
 public:
  PvESingleBattleEntryInteractor(const SingleBattleEntryModel& model, IBattleEntryPresenter& presenter);

 private:
  engine::Task<bool> Enter(bool intrudes);
  engine::Task<> Restart();

  const SingleBattleEntryModel& model;
};

class ArenaBattleEntryInteractor final : public BattleEntryInteractor {
 public:
  ArenaBattleEntryInteractor(const ArenaBattleEntryModel& model, IBattleEntryPresenter& presenter);

 private:
  engine::Task<bool> Enter();

  const ArenaBattleEntryModel& model;
};

// Joins a running raid of the stage, or else opens one with a party room of its own.
class RaidBattleEntryInteractor final : public BattleEntryInteractor {
 public:
  RaidBattleEntryInteractor(const RaidBattleEntryModel& model, IBattleEntryPresenter& presenter);

 private:
  engine::Task<bool> Enter();
  void FollowWithParty(const scene::BattleSceneArgs& battle);

  rx::Guard newParty;  // leaves the party room that was opened for a new raid, unless the raid begins
};

// Every member of the party has one; the leader's sends the request.
class MultiBattleEntryInteractor final : public BattleEntryInteractor {
 public:
  MultiBattleEntryInteractor(const MultiBattleEntryModel& model, IBattleEntryPresenter& presenter,
                             const MultiBattleEntry& entry, bool canIntrude = false);
};

}  // namespace battle
