// Leads a party from its lobby into the battle. The party's room contains the stage, who is ready, and the state, which
// only the leader changes. Every client follows the room from phase to phase (phases/lobby.h) and shows it.

#pragma once

#include <variant>

#include "features/social/lobby/entry/party_risks.h"
#include "features/social/lobby/phases/gathering.h"
#include "features/social/lobby/phases/in_battle.h"
#include "features/social/lobby/phases/lobby.h"
#include "features/social/lobby/phases/starting.h"
#include "features/social/lobby/phases/waiting.h"

namespace scene {
struct FieldLobbyArgs;
}

namespace social {

class LobbyInteractor : public engine::TaskOwner {
 public:
  LobbyInteractor(party::PartyInstance& party, FieldLobbyRootBehaviour& view, bool comesBack);
  ~LobbyInteractor();

  engine::Task<> StartAsync(std::shared_ptr<scene::FieldLobbyArgs> args);
  bool CanGoBack() const { return !LobbyRoom::Of(lobby.party).HoldsPlayer(); }

 private:
  void FollowParty();
  void Update();  // updates the phase and the screen from the party's room
  void Show();
  void FollowState(const LobbyRoom& before);
  void TakeLead(bool isHandOver);
  void ChangeStage();
  void HearMember(uint64_t playerId);
  void ForgetLines(uint64_t playerId);

  engine::Task<> JoinBattleRoom();
  void LoseBattleRoom();
  void CancelStart();
  void Leave();
  void Begin(uint32_t raidId);

  engine::Task<> RepeatBattle();  // repeats battles whenever all members are back
  engine::Task<> Charge();

  Lobby lobby;
  PartyRisks risks;
  std::string battleId;                      // the realtime room that the player has joined or is joining
  std::map<uint64_t, rx::Disposable> lines;  // subscriptions to each member's lines
  rx::SerialDisposable joining;              // the running join
  rx::CompositeDisposable following;         // subscriptions to the party, until the battle begins or the party is lost
  std::variant<std::monostate, Waiting, Gathering, Starting, InBattle> phase;
};

}  // namespace social
