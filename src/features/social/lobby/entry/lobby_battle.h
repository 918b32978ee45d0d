// The way from the lobby into the battle: the party's realtime room, and the entry that its leader sends from there.

#pragma once

#include "features/battle/entry/battle_entry_interactor.h"
#include "features/battle/entry/room/multi_battle_entry.h"

namespace social {

namespace party {
class PartyInstance;
}

class LobbyBattle {
 public:
  // `comesBack`: the way back from the battle leads to the lobby again.
  LobbyBattle(party::PartyInstance& party, bool comesBack);

  // Preloads it; 0 for none. In a risk dungeon the risk chooses its waves, elsewhere it is 0.
  void SelectStage(uint32_t stageId, uint32_t risk);
  // The room that all members gather in. False if it can't be reached.
  engine::Task<bool> JoinOrCreate(std::string battleId);

  // Members say that they are ready when the leader starts.
  void Ready() { battle::BattleReady::Instance().On(); }
  void Unready() { battle::BattleReady::Instance().Off(); }
  bool HasAllPlayers() const;  // the realtime room holds as many players as the party
  // False when somebody stays away for too long.
  engine::Task<bool> WaitForReady();
  void Enter(const battle::MultiEntryOption& option) { interactor.Start(option); }

  // The battle begins: the party's room is told, and the scene changes.
  rx::Observable<battle::BattleArgsPtr> ObserveBegin() const { return interactor.ObserveEntered(); }
  rx::Observable<rx::Unit> ObserveFailed() const { return presenter->ObserveFaild(); }

 private:
  // The lobby alone decides when the player is ready.
  struct ReadyAdapter final : battle::IBattleReady {
    void On() override {}
    void Off() override { battle::BattleReady::Instance().Off(); }
  };

  party::PartyInstance& party;
  ReadyAdapter ready;
  battle::MultiBattleEntry entry;
  const std::shared_ptr<battle::BattleEntryPresenter> presenter;
  battle::MultiBattleEntryInteractor interactor{presenter, entry};
  rx::Guard reopening;  // the room was closed for the battle; after a failure members may join again
};

}  // namespace social
