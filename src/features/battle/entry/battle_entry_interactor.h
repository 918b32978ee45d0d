// Enters a battle from a menu:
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
  void SelectStage(const EntryStage& selected);  // needed before Start

  // These streams emit before the presenter reacts, because it may leave the scene and destroy this object.
  rx::Observable<BattleArgsPtr> ObserveEntered() const { return entered; }
  rx::Observable<rx::Unit> ObserveFailed() const { return failed; }

 protected:
  enum class Room { Own, Party };  // only an own room is left after a failure
  using Send = std::function<engine::Task<bool>()>;

  BattleEntryInteractor(EntryPresenterPtr presenter, Room room, bool preloadsNpcs = false);
  ~BattleEntryInteractor();

  // `send` returns whether the request was sent.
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
  bool isWaiting = false;  // for the answer to the last request
};

class PvESingleBattleEntryInteractor final : public BattleEntryInteractor {
 public:
  // If `canIntrude`, others may join the running battle.
  explicit PvESingleBattleEntryInteractor(EntryPresenterPtr presenter = std::make_shared<BattleEntryPresenter>(),
                                          bool canIntrude = false);

  void Start();
  void Intrude();  // joins a running battle, or starts one if there is none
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

// Joins a running raid on the stage, or opens one with a party room.
class RaidBattleEntryInteractor final : public BattleEntryInteractor {
 public:
  explicit RaidBattleEntryInteractor(EntryPresenterPtr presenter);

  void Start();

 private:
  engine::Task<bool> Enter();
  void FollowWithParty(const scene::BattleSceneArgs& battle);

  rx::Guard newParty;  // leaves the new party room if the raid doesn't begin
};

// Used by each member of a party. The leader's sends the request.
class MultiBattleEntryInteractor final : public BattleEntryInteractor {
 public:
  MultiBattleEntryInteractor(EntryPresenterPtr presenter, const MultiBattleEntry& entry);

  void Start(const MultiEntryOption& option);

 private:
  const MultiBattleEntry& entry;
};

}  // namespace battle
