#include "features/social/lobby/screen/lobby_interactor.h"

#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/battle/entry/room/battle_room.h"
#include "features/dungeons/stages/start/dungeon_purchases.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "features/social/lobby/rules/lobby_members.h"
#include "features/social/lobby/screen/field_lobby_root_behaviour.h"
#include "features/social/party/rules/party_instance.h"
#include "realtime/service/connection.h"
#include "scene/args/field_args.h"

namespace social {

using engine::Task;
using party::RoomProperty;

LobbyInteractor::LobbyInteractor(party::PartyInstance& party, FieldLobbyRootBehaviour& view, bool comesBack)
    : lobby(party, view, comesBack) {
  subscriptions << view.Stage().ObserveJoined().Subscribe([this](uint64_t playerId) { HearMember(playerId); })
                << lobby.leave.ObserveLeft().Subscribe([this](auto) { Leave(); })
                << lobby.battle.ObserveBegin().Subscribe([this](const auto& args) { Begin(args->response->raidId); })
                << lobby.battle.ObserveFailed().Subscribe([this](auto) { lobby.CallOff(); });
  RunOn(view.StartButton().ObserveCharge(), [this] { return Charge(); });
}

LobbyInteractor::~LobbyInteractor() {
  following.Dispose();
  subscriptions.Dispose();
  lobby.Own().Initialize();
  lobby.SendOwn();
  if (std::holds_alternative<InBattle>(phase)) return;  // the battle uses the party's realtime room, so it can continue
  CancelStart();
  battle::RepeatRun::End();
  battle::AbandonRoom().Forget();
}

Task<> LobbyInteractor::StartAsync(std::shared_ptr<scene::FieldLobbyArgs> args) {
  auto& party = lobby.party;
  lobby.Own().SetIsInLobby(true);
  if (!co_await party.ConnectAsync()) engine::LogWarning("Faield to connect to party server.");
  ChangeStage();
  FollowParty();
  if (!party.IsInRoom()) {
    Update();
    co_return lobby.leave.Leave("Lobby/NotInParty");
  }
  // If the room is still in the state of a start, the last leader lost the connection before the service knew about the
  // battle. The next battle needs a new number.
  const auto room = party.CurrentRoom();
  if (party.IsLeader() && room->Property().State() == RoomProperty::StateReady)
    room->SetSequence(room->Property().Sequence() + 1);
  phase.emplace<Waiting>(lobby);
  Update();

  const bool isHero = args->type == scene::FieldLobbyArgs::AutoType::Hero;
  co_await (args->IsAuto() ? lobby.SetState(isHero ? RoomProperty::StateHero : RoomProperty::StateNone)
                           : lobby.MakeUsual());
  if (lobby.leave.HasLeft()) co_return;
  if (party.IsLeader()) following << RepeatBattle().Owned();
  if (args->IsAuto()) phase.emplace<Gathering>(lobby, args->stageId, args->playerCount);
  const bool use8Party = args->use8Party;
  *args = {};  // when the player returns, the lobby waits for its leader
  args->use8Party = use8Party;
}

// ---- following the party

void LobbyInteractor::FollowParty() {
  const auto& events = lobby.party.EventListener();
  following << dungeons::ObserveStartConditions()  // includes changes of the room
                   .Merge(events.ObservePlayerJoined().AsUnit())
                   .Merge(events.ObservePlayerPropertyChanged().AsUnit())
                   .Merge(events.ObservePlayerLeft().AsUnit())
                   .Merge(risks.ObserveAnswer())
                   .Merge(lobby.changed)
                   .Subscribe([this](auto) { Update(); })
            << events.ObservePlayerJoined().Subscribe([this](const auto& player) { ForgetLines(player->Id()); })
            << events.ObserveAutoMatchingSucceeded().Subscribe(
                   [this](const auto& match) { phase.emplace<Gathering>(lobby, match.stage_id(), match.total()); })
            << engine::AppServices().life.ObservePause().Subscribe([this](bool isPaused) {
                 // Matched players don't wait for each other.
                 if (isPaused && lobby.room.isMatched) lobby.party.TryLeaveAsync().Forget();
               })
            << realtime::Connection::ObserveDisconnected(false).Subscribe([this](auto) { LoseBattleRoom(); });
}

void LobbyInteractor::Update() {
  const LobbyRoom before = std::exchange(lobby.room, LobbyRoom::Of(lobby.party));
  const LobbyRoom& room = lobby.room;
  if (room.stageId != lobby.dungeon.StageId()) ChangeStage();
  if (room.isLeader && !before.isLeader) TakeLead(before.isInRoom);
  FollowState(before);
  const bool isBetweenBattles = room.state == RoomProperty::StateNone || battleId.empty();
  if (room.isInRoom && isBetweenBattles && room.battleId != battleId) joining = JoinBattleRoom().Owned();
  lobby.raids.FollowRoom();
  lobby.around.FollowRoom();
  risks.Follow(lobby.dungeon.RiskAreaId(), room);

  const bool isPlayable = room.isInRoom && lobby.dungeon.IsPlayable(room.isLeader);
  if (lobby.Own().IsPlayable() != isPlayable) {
    lobby.Own().SetIsPlayable(isPlayable);
    lobby.SendOwn();
  }
  Show();
}

// Updates the screen from the party's room, including the player's own changes.
void LobbyInteractor::Show() {
  LobbyRoom room = LobbyRoom::Of(lobby.party);
  risks.AddTo(room.members);
  lobby.battle.SelectStage(lobby.dungeon.StageId(), risks.OfBattle(room));
  const auto* const waiting = std::get_if<Waiting>(&phase);
  lobby.view.Show(room, lobby.dungeon, waiting != nullptr, waiting && (!waiting->HasCalled() || room.isAllInLobby));
}

void LobbyInteractor::FollowState(const LobbyRoom& before) {
  const LobbyRoom& room = lobby.room;
  const bool isCalledOff = (before.state != RoomProperty::StateNone && room.state == RoomProperty::StateNone) ||
                           (before.isMatched && !room.isMatched);
  if (room.state == RoomProperty::StateReady && before.state != RoomProperty::StateReady)
    phase.emplace<Starting>(lobby, std::holds_alternative<Gathering>(phase));
  else if (isCalledOff && room.isInRoom && !std::holds_alternative<Waiting>(phase))
    phase.emplace<Waiting>(lobby);
}

void LobbyInteractor::TakeLead(bool isHandOver) {
  if (isHandOver) {
    // The previous leader started these, and can't end them any more.
    lobby.around.EndRun();
    const bool isGathering = std::holds_alternative<Gathering>(phase);  // a matched party continues without its leader
    Run(isGathering ? lobby.SetState(RoomProperty::StateNone) : lobby.MakeUsual());
  }
  if (!lobby.Own().IsReady()) lobby.talk.SendReady();
  lobby.Own().SetIsReady(true);
  lobby.SendOwn();
}

void LobbyInteractor::ChangeStage() {
  lobby.dungeon = LobbyDungeon(lobby.room.stageId);
  lobby.view.ShowStage(lobby.dungeon);
  lobby.raids.Setup(lobby.dungeon);
  lobby.around.SetStage(lobby.dungeon);
  lobby.Own().SetStageId(lobby.dungeon.StageId());
  lobby.SendOwn();
}

// Emits each line once, even if the member's character is loaded again.
void LobbyInteractor::HearMember(uint64_t playerId) {
  if (lines.contains(playerId)) return;
  lines[playerId] = lobby.talk.ObserveMessage(playerId).Subscribe(
      [this, playerId](const std::string& line) { lobby.view.Stage().Say(playerId, line); });
}

// Removes the lines of a member's earlier visit. The farewell arrived after they had left.
void LobbyInteractor::ForgetLines(uint64_t playerId) {
  lines.erase(playerId);
  lobby.talk.Remove(playerId);
}

// ---- the battle's realtime room

Task<> LobbyInteractor::JoinBattleRoom() {
  battleId = lobby.room.battleId;
  lobby.Own().SetBattleSequence(lobby.party.CurrentRoom()->Property().Sequence());
  lobby.SendOwn();
  if (!co_await lobby.battle.JoinOrCreate(battleId)) LoseBattleRoom();
}

// Matched players leave the party, others keep it.
void LobbyInteractor::LoseBattleRoom() {
  const bool isMatched = lobby.room.isMatched;
  lobby.leave.Leave(isMatched ? "Lobby/AutoMatchingError" : "Lobby/LobbyConnectError");
  if (isMatched) lobby.party.TryLeaveAsync().Forget();
}

// Calls off a start that the leader leaves, as the members would wait for the battle. Asks the room, which the phase
// follows a moment later.
void LobbyInteractor::CancelStart() {
  const bool isInPhase = !std::holds_alternative<std::monostate>(phase);
  if (!isInPhase || !lobby.party.IsLeader()) return;
  const auto room = lobby.party.CurrentRoom();
  if (room->Property().State() != RoomProperty::StateReady) return;
  // The members may be in the battle already. The next one needs a new number.
  room->SetSequence(room->Property().Sequence() + 1);
  lobby.SetState(RoomProperty::StateNone).Forget();
}

void LobbyInteractor::Leave() {
  CancelStart();
  following.Clear();
  joining.Clear();
  phase.emplace<std::monostate>();
  lobby.view.Show({.members = {{.id = lobby.party.LocalPlayer()->Id(), .isInLobby = true}}}, lobby.dungeon, false,
                  false);
  battle::AbandonRoom().Forget();
}

void LobbyInteractor::Begin(uint32_t raidId) {
  following.Clear();
  lobby.around.Begin(lobby.dungeon.StageId());
  phase.emplace<InBattle>(lobby, raidId);
}

// ---- what the player does in any phase

Task<> LobbyInteractor::RepeatBattle() {
  constexpr double kRetrySeconds = 5;
  const auto canEnter = [this](uint32_t stageId) {
    return lobby.party.IsLeader() && stageId == lobby.dungeon.StageId() && lobby.dungeon.IsPlayable(true);
  };
  const auto enter = [this] {
    return std::holds_alternative<Waiting>(phase) && IsAllPlayable(*lobby.party.CurrentRoom()) &&
           lobby.battle.HasAllPlayers() && lobby.view.StartButton().Press();
  };
  while (co_await battle::RepeatRun::Next({canEnter, enter}))
    co_await engine::Seconds(kRetrySeconds);  // if this runs, the start has failed
}

Task<> LobbyInteractor::Charge() {
  if (lobby.dungeon.ChallengeRights())
    co_await dungeons::DungeonChargeChallengeRights::StartSequence(lobby.dungeon.ChallengeRights());
  lobby.changed.OnNext({});
}

}  // namespace social
