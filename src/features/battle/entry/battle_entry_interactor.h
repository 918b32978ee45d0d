// A menu's way into a battle:
//
//   PvESingleBattleEntryInteractor entry;
//   entry.SelectStage({stage});  // preloads
//   entry.Start();               // ends in the battle scene, or in a dialog and outside any room

#pragma once

#include "engine/task/task_owner.h"
#include "features/battle/entry/battle_entry_presenter.h"
#include "features/battle/entry/preload/stage_preloader.h"
#include "features/battle/entry/rules/entry_data.h"

namespace battle {

class MultiBattleEntry;

using EntryPresenterPtr = std::shared_ptr<IBattleEntryPresenter>;

class BattleEntryInteractor : public engine::TaskOwner {
 public:
  void SelectStage(const EntryStage& selected);  // nothing starts without one

  // Both come before the presenter's reaction, which may leave the scene and so destroy the interactor.
  rx::Observable<BattleArgsPtr> ObserveEntered() const { return entered; }
  rx::Observable<rx::Unit> ObserveFailed() const { return failed; }

 protected:
  enum class Room { Own, Party };  // a party's room is not left when the entry fails
  using Send = std::function<engine::Task<bool>()>;

  BattleEntryInteractor(EntryPresenterPtr presenter, Room room, bool preloadsNpcs = false);
  ~BattleEntryInteractor();

  // `send` tells whether the request went out.
  void Request(Send send);
  engine::Task<> WaitForPreload() const { return preloader.Progress().WaitUntilCompleted(); }
  void StopWaiting();

  EntryStage stage;

 private:
  engine::Task<> Attempt(Send send);

  const EntryPresenterPtr presenter;
  const Room room;
  const bool preloadsNpcs;
  StagePreloader preloader;
  rx::Subject<BattleArgsPtr> entered;
  rx::Subject<rx::Unit> failed;
  rx::SerialDisposable attempt;
  bool isWaiting = false;  // for the battle of the last request
};

class PvESingleBattleEntryInteractor final : public BattleEntryInteractor {
 public:
  // `canIntrude`: others may join while the battle runs.
  explicit PvESingleBattleEntryInteractor(EntryPresenterPtr presenter = std::make_shared<BattleEntryPresenter>(),
                                          bool canIntrude = false);

  void Start();
  void Intrude();  // joins a running battle, or else starts one
  void StartInBackground(const BackgroundEntryOption& option);

 private:
  engine::Task<bool> Enter(bool intrudes);
  engine::Task<> Restart();

  const bool canIntrude;
};

class ArenaBattleEntryInteractor final : public BattleEntryInteractor {
 public:
  explicit ArenaBattleEntryInteractor(EntryPresenterPtr presenter = std::make_shared<BattleEntryPresenter>());

  void Start(const ArenaOpponentPlayer& opponent);

 private:
  engine::Task<bool> Enter(ArenaOpponentPlayer opponent);
};

// Joins a running raid of the stage, or else opens one with a party room of its own.
class RaidBattleEntryInteractor final : public BattleEntryInteractor {
 public:
  explicit RaidBattleEntryInteractor(EntryPresenterPtr presenter);

  void Start();

 private:
  engine::Task<bool> Enter();
  void FollowWithParty(const scene::BattleSceneArgs& battle);

  rx::Guard newParty;  // leaves the party room that was opened for a new raid, unless the raid begins
};

// Every member of the party has one; the leader's sends the request.
class MultiBattleEntryInteractor final : public BattleEntryInteractor {
 public:
  MultiBattleEntryInteractor(EntryPresenterPtr presenter, const MultiBattleEntry& entry);

  void Start(const MultiEntryOption& option);

 private:
  const MultiBattleEntry& entry;
};

}  // namespace battle
