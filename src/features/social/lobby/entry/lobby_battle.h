// Leads from the lobby into the battle: joins the party's realtime room, and sends the leader's entry.

#pragma once

#include "features/battle/entry/battle_entry_interactor.h"
#include "features/battle/entry/room/multi_battle_entry.h"
#include "realtime/service/party_service.h"

namespace social {

namespace party {
class PartyInstance;
}

class LobbyBattle {
 public:
  // `comesBack` is whether the battle returns to the lobby.
  LobbyBattle(party::PartyInstance& party, bool comesBack);

  // Preloads the stage; 0 is none. In a risk dungeon `risk` selects the waves; elsewhere it is 0.
  void SelectStage(uint32_t stageId, uint32_t risk);
  // Joins the realtime room of the party. Returns false if it can't be reached.
  engine::Task<bool> JoinOrCreate(std::string battleId);

  // Members call it when the leader starts.
  void Ready() { battle::BattleReady::Instance().On(); }
  void Unready() { battle::BattleReady::Instance().Off(); }
  bool HasAllPlayers() const;  // the realtime room has as many active players as the party
  // The names of the members whom the leader waits for.
  std::string NamesOfAbsent() const { return NamesWithout(realtime::PartyService::TargetUserIsActive); }
  std::string NamesOfUnready() const { return NamesWithout(realtime::PartyService::TargetUserIsReady); }
  // Returns false if a member isn't ready in time.
  engine::Task<bool> WaitForReady();
  void Enter(const battle::MultiEntryOption& option) { interactor.Start(option); }

  // Emits when the battle begins. The party's room is updated, and the scene changes.
  rx::Observable<battle::BattleArgsPtr> ObserveBegin() const { return interactor.ObserveEntered(); }
  rx::Observable<rx::Unit> ObserveFailed() const { return presenter->ObserveFaild(); }

 private:
  std::string NamesWithout(bool (*hasArrived)(const std::string& userId)) const;

  // Lets the lobby alone decide when the player is ready.
  struct ReadyAdapter final : battle::IBattleReady {
    void On() override {}
    void Off() override { battle::BattleReady::Instance().Off(); }
  };

  party::PartyInstance& party;
  ReadyAdapter ready;
  battle::MultiBattleEntry entry;
  const std::shared_ptr<battle::BattleEntryPresenter> presenter;
  battle::MultiBattleEntryInteractor interactor{presenter, entry};
  rx::Guard reopening;  // reopens the room, which is closed for the battle, after a failed start
};

}  // namespace social
