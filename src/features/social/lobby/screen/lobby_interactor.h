// Leads a party from its lobby into the battle. What the members have agreed on stands in the party's room: the stage,
// who is ready, and its state, which the leader changes. Every client follows the room.

#pragma once

#include "engine/task/task_owner.h"
#include "features/social/lobby/entry/leave_interactor.h"
#include "features/social/lobby/entry/lobby_battle.h"
#include "features/social/lobby/entry/lobby_battle_around_presenter.h"
#include "features/social/lobby/raids/raid_interactor.h"
#include "features/social/lobby/rules/auto_talk_interactor.h"
#include "features/social/lobby/rules/lobby_dungeon.h"
#include "features/social/lobby/rules/party_chat_repository.h"
#include "features/social/party/rules/party_room.h"
#include "proto/dungeon.pb.h"

namespace scene {
struct FieldLobbyArgs;
}

namespace social {

class FieldLobbyRootBehaviour;

class LobbyInteractor : public engine::TaskOwner {
 public:
  // `comesBack`: the way back from the battle leads here again.
  LobbyInteractor(party::PartyInstance& party, FieldLobbyRootBehaviour& view, bool comesBack);
  ~LobbyInteractor();

  engine::Task<> StartAsync(std::shared_ptr<scene::FieldLobbyArgs> args);
  bool CanGoBack() const;  // not while a battle begins, or for matched players

 private:
  // ---- the room, as it is and as it changes
  void JoinLobby();
  engine::Task<> JoinBattleRoom(std::string battleId);
  void LoseBattleRoom();
  void FollowRoom();
  void FollowMember(const party::PartyPlayer& member);
  void ChangeStage(uint32_t value);
  void ChangeState(int32_t value);
  void TakeLead(bool isHandOver);
  void ShowStartButton();
  void ShowMember(uint64_t playerId);
  void HearMember(uint64_t playerId);
  void AskForRisks();  // in a risk dungeon
  engine::Task<> LoadRisks();
  void SelectBattle();

  // ---- what the player does
  void OpenDungeonSelector();
  engine::Task<> SelectStage(uint32_t chosen);
  engine::Task<> PressStart();
  engine::Task<> GatherLobby();
  engine::Task<> WaitForMembers();
  engine::Task<> StartBattle();
  engine::Task<> RepeatBattle();  // whenever everybody is back, until the run ends
  engine::Task<> GiveUpBattle();
  engine::Task<> BreakMatchedRoom();
  engine::Task<> Charge();
  void Begin(const battle::BattleArgsPtr& args);

  // ---- matched parties start by themselves
  engine::Task<> StartMatchedBattle(uint32_t wantedStage, int playerCount);
  engine::Task<> KeepSendingReady();

  party::PlayerProperty& Own() const;
  bool IsMatched() const;  // by the service, with strangers
  engine::Task<> SetRoomState(int32_t value);
  void SendOwnProperties();

  party::PartyInstance& party;
  FieldLobbyRootBehaviour& view;
  ChatRepository chat;
  AutoTalkInteractor talk;
  LobbyBattle battle;
  LobbyBattleAroundPresenter around;
  LeaveInteractor leave;
  RaidInteractor raids;

  LobbyDungeon dungeon;
  uint32_t stageId = 0;
  int32_t state = 0;
  proto::RiskDungeonGetRiskResponse risks;  // empty outside the risk dungeon, and until the server has answered
  bool hasSeenRoom = false, isLeader = false, isGathering = false, isInBattle = false;
  std::map<uint64_t, bool> wasInLobby;
  std::map<uint64_t, rx::SerialDisposable> lines;  // of what the members say
  rx::SerialDisposable selector, askingForRisks;
};

}  // namespace social
