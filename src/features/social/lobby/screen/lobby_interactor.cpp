#include "features/social/lobby/screen/lobby_interactor.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/battle/entry/room/battle_room.h"
#include "features/dungeons/risk/rules/dungeon_risk_util.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/dungeons/stages/start/dungeon_purchases.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "features/social/lobby/entry/matched_party.h"
#include "features/social/lobby/rules/lobby_members.h"
#include "features/social/lobby/screen/field_lobby_root_behaviour.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/party_menu/lobby_dungeon_selector_view.h"
#include "net/api/battle_api.h"
#include "realtime/service/connection.h"
#include "scene/args/field_args.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace social {

using app::Term;
using battle::MultiEntryOption;
using engine::Task;
using party::RoomProperty;

namespace {

constexpr double kGatherSeconds = 20;

bool Is8Party(const party::PartyInstance& party) {
  return party.IsInRoom() && party.CurrentRoom()->Property().MaxPlayers() == RoomProperty::MaxPlayer8;
}

// Nobody may be there to close a dialog during repeat battles.
Task<> TellCantChallenge(int code) {
  const auto text = engine::Format("{0}\n[ERROR CODE]：{1}", Term("Lobby/MemberCantChallenge"), code);
  if (battle::RepeatRun::IsActive())
    ui::GeneralMessage::Instance().PostNoticeDialog(text);
  else
    co_await ui::Inform(text);
}

}  // namespace

LobbyInteractor::LobbyInteractor(party::PartyInstance& party, FieldLobbyRootBehaviour& view, bool comesBack)
    : party(party),
      view(view),
      chat(party),
      talk(chat),
      battle(party, Is8Party(party) ? 8 : 4, comesBack),
      around(party, view.AroundButton()),
      leave(party),
      raids(party, view.RaidViews()) {
  subscriptions << view.Stage().ObserveJoined().Subscribe([this](uint64_t playerId) {
    ShowMember(playerId);
    HearMember(playerId);
  });
  subscriptions << view.ObserveDungeonSelect().Subscribe([this](auto) { OpenDungeonSelector(); })
                << battle.ObserveBegin().Subscribe([this](const auto& args) { Begin(args); })
                << engine::AppServices().life.ObservePause().Subscribe([this](bool isPaused) {
                     if (isPaused && IsMatched()) Run(this->party.TryLeaveAsync());  // strangers don't wait
                   })
                << realtime::Connection::ObserveDisconnected(false).Subscribe([this](auto) { LoseBattleRoom(); })
                << leave.ObserveLeft().Subscribe([this](auto) {
                     for (const auto& [playerId, isInLobby] : wasInLobby) {
                       if (playerId != this->party.LocalPlayer()->Id()) this->view.Stage().Leave(playerId);
                     }
                     battle::AbandonRoom().Forget();
                   })
                << dungeons::ObserveStartConditions().Subscribe([this](auto) { ShowStartButton(); });
  RunOn(view.StartButton().ObserveStart(), [this] { return PressStart(); });
  RunOn(view.StartButton().ObserveCharge(), [this] { return Charge(); });
  RunOn(battle.ObserveFailed(), [this] { return GiveUpBattle(); });
}

LobbyInteractor::~LobbyInteractor() {
  subscriptions.Dispose();
  Own().SetStageId(0);
  Own().SetIsInLobby(false);
  Own().SetIsPlayable(false);
  Own().SetIsReady(false);
  if (party.IsInRoom()) party.UpdatePlayerPropertyAsync().Forget();
  if (isInBattle) return;  // it goes on in the party's realtime room
  battle::RepeatRun::End();
  battle::AbandonRoom().Forget();
}

party::PlayerProperty& LobbyInteractor::Own() const { return party.LocalPlayer()->Property(); }

void LobbyInteractor::SendOwnProperties() {
  if (party.IsInRoom()) Run(party.UpdatePlayerPropertyAsync());
}

Task<> LobbyInteractor::SetRoomState(int32_t value) {
  if (!party.IsLeader() || party.CurrentRoom()->Property().State() == value) co_return;
  party.CurrentRoom()->SetState(value);
  co_await party.UpdateRoomPropertyAsync();
}

bool LobbyInteractor::CanGoBack() const {
  if (!party.IsInRoom()) return true;
  return party.CurrentRoom()->Property().State() == RoomProperty::StateNone && !IsMatched();
}

bool LobbyInteractor::IsMatched() const {
  return party.IsInRoom() && party.CurrentRoom()->Property().IsAutoMatchCompleted();
}

// ---- the room

Task<> LobbyInteractor::StartAsync(std::shared_ptr<scene::FieldLobbyArgs> args) {
  Own().SetIsInLobby(true);
  if (!co_await party.ConnectAsync()) engine::LogWarning("Faield to connect to party server.");
  if (!args->IsAuto()) co_await BreakMatchedRoom();
  view.Stage().Join(party.LocalPlayer()->Id());
  ChangeStage(0);
  if (!party.IsInRoom()) co_return leave.Leave("Lobby/NotInParty");

  JoinLobby();
  const bool isHero = args->type == scene::FieldLobbyArgs::AutoType::Hero;
  co_await SetRoomState(isHero ? RoomProperty::StateHero : RoomProperty::StateNone);
  if (party.IsLeader()) Run(RepeatBattle());
  if (args->IsAuto()) Run(StartMatchedBattle(args->stageId, args->playerCount));
  const bool use8Party = args->use8Party;
  *args = {};  // a lobby that the player comes back to waits for its leader
  args->use8Party = use8Party;
}

void LobbyInteractor::JoinLobby() {
  const auto room = party.CurrentRoom();
  Own().SetBattleSequence(room->Property().Sequence());
  SendOwnProperties();
  const auto& events = party.EventListener();
  subscriptions << events.ObserveRoomPropertyChanged().Subscribe([this](const auto&) { FollowRoom(); })
                << events.ObserveRoomLeaderChanged().Subscribe([this](const auto&) { FollowRoom(); })
                << events.ObservePlayerJoined().Subscribe([this](const auto& member) { FollowMember(*member); })
                << events.ObservePlayerPropertyChanged().Subscribe(
                       [this](const auto& member) { FollowMember(*member); })
                << events.ObserveAutoMatchingSucceeded().Subscribe(
                       [this](const auto& match) { Run(StartMatchedBattle(match.stage_id(), match.total())); })
                << events.ObservePlayerLeft().Subscribe([this](const auto& member) {
                     view.Stage().Leave(member->Id());
                     talk.Remove(member->Id());
                     lines.erase(member->Id());
                     wasInLobby.erase(member->Id());
                     ShowStartButton();
                   });
  FollowRoom();
  for (const auto& member : room->Players()) FollowMember(*member);
  Run(JoinBattleRoom(room->BattleId()));
}

Task<> LobbyInteractor::JoinBattleRoom(std::string battleId) {
  if (!co_await battle.JoinOrCreate(battleId)) LoseBattleRoom();
}

// Matched players part for good, others stay a party.
void LobbyInteractor::LoseBattleRoom() {
  if (isInBattle || leave.HasLeft()) return;
  leave.Leave(IsMatched() ? "Lobby/AutoMatchingError" : "Lobby/LobbyConnectError");
  if (IsMatched()) party.TryLeaveAsync().Forget();
}

void LobbyInteractor::FollowRoom() {
  const auto room = party.CurrentRoom();
  const bool isHandOver = std::exchange(hasSeenRoom, true);
  if (!std::exchange(isLeader, party.IsLeader()) && isLeader) TakeLead(isHandOver);
  if (!isLeader) selector.Clear();
  view.ShowDungeonSelect(isLeader);
  if (room->Property().StageId() != stageId) ChangeStage(room->Property().StageId());
  SelectBattle();
  raids.FollowRoom();
  if (room->Property().State() != state) ChangeState(room->Property().State());
  around.FollowRoom();
  for (const auto& member : room->Players()) ShowMember(member->Id());
  ShowStartButton();
}

// Members who come back may have changed their clothes.
void LobbyInteractor::FollowMember(const party::PartyPlayer& member) {
  const auto known = wasInLobby.find(member.Id());
  const bool hasCome = known == wasInLobby.end() || (!known->second && member.Property().IsInLobby());
  wasInLobby[member.Id()] = member.Property().IsInLobby();
  if (hasCome && member.Id() != party.LocalPlayer()->Id()) view.Stage().Join(member.Id());
  if (hasCome) AskForRisks();
  ShowMember(member.Id());
  ShowStartButton();
}

void LobbyInteractor::TakeLead(bool isHandOver) {
  if (isHandOver) {
    // The last leader began these, and can't end them any more.
    around.EndRun();
    Run(SetRoomState(RoomProperty::StateNone));
  }
  if (!Own().IsReady()) talk.SendReady();
  Own().SetIsReady(true);
  SendOwnProperties();
}

void LobbyInteractor::ChangeStage(uint32_t value) {
  stageId = value;
  dungeon = LobbyDungeon(stageId);
  risks.Clear();
  SelectBattle();
  AskForRisks();
  view.ShowStage(dungeon);
  raids.Setup(dungeon);
  around.SetStage(dungeon);
  Own().SetStageId(stageId);
  SendOwnProperties();
  ShowStartButton();
}

void LobbyInteractor::AskForRisks() {
  askingForRisks = dungeon.RiskAreaId() != 0 ? LoadRisks().Owned() : rx::Disposable();
}

Task<> LobbyInteractor::LoadRisks() {
  std::vector<uint64_t> members;
  for (const auto& member : party.CurrentRoom()->Players()) members.push_back(member->Id());
  risks = *co_await net::DungeonRiskApi::GetRisk(dungeon.RiskAreaId(), members).UntilAnswered();
  SelectBattle();
  for (const uint64_t playerId : members) ShowMember(playerId);
}

// The leader's risk counts for all, and the highest one among players who were matched.
void LobbyInteractor::SelectBattle() {
  uint32_t risk = 0;
  if (const uint32_t areaId = dungeon.RiskAreaId(); areaId != 0 && party.IsInRoom()) {
    const party::PartyRoom& room = *party.CurrentRoom();
    for (const auto& [playerId, known] : risks.risk_map()) {
      if (room.Property().IsAutoMatch() || playerId == room.LeaderPlayerId()) risk = std::max(risk, known);
    }
    if (risk == 0) risk = dungeons::DungeonRiskUtil::GetStoredRisk(areaId);
  }
  battle.SelectStage(stageId, risk);
}

void LobbyInteractor::ChangeState(int32_t value) {
  state = value;
  if (state != RoomProperty::StateReady && state != RoomProperty::StateNone) return;
  const bool isReady = state == RoomProperty::StateReady;
  view.SetWait(isReady);
  isReady ? battle.Ready() : battle.Unready();
}

void LobbyInteractor::ShowStartButton() {
  const bool isPlayable = party.IsInRoom() && dungeon.IsPlayable(isLeader);
  if (Own().IsPlayable() != isPlayable) {
    Own().SetIsPlayable(isPlayable);
    SendOwnProperties();
  }
  view.StartButton().Show(dungeon, {.isLeader = isLeader,
                                    .isAllInLobby = party.IsInRoom() && IsAllInLobby(*party.CurrentRoom()),
                                    .isReady = Own().IsReady(),
                                    .isAutoMatching = party.Matching().IsExists(),
                                    .isGathering = isGathering,
                                    .isRepeated = party.IsInRoom() && party.CurrentRoom()->AutoBattleCount() > 0});
}

void LobbyInteractor::ShowMember(uint64_t playerId) {
  using Status = LobbyFukidashiView::PlayerStatus;
  const auto shown = view.Stage().Find(playerId);
  const auto player = party.IsInRoom() ? party.CurrentRoom()->FindPlayer(playerId) : party.LocalPlayer();
  if (!shown || !player) return;
  const auto& property = player->Property();
  shown->plate.SetLeader(party.IsInRoom() && party.CurrentRoom()->LeaderPlayerId() == playerId);
  shown->status.SetOnline(!player->IsInactive());
  shown->status.SetProblem(stageId != 0 && !property.IsPlayable());
  shown->status.SetPlayerStatus(!property.IsInLobby() ? Status::OutLobby
                                : property.IsReady()  ? Status::Ready
                                                      : Status::InLobby);
  const auto risk = risks.risk_map().find(playerId);
  if (risk == risks.risk_map().end()) return shown->status.HideRisk();
  const auto battles = risks.challenge_unit_map().find(playerId);
  shown->status.SetRisk(risk->second, battles == risks.challenge_unit_map().end() ? 0 : battles->second);
}

// A character that is dressed anew doesn't repeat what was said.
void LobbyInteractor::HearMember(uint64_t playerId) {
  if (lines.contains(playerId)) return;
  lines[playerId] = talk.ObserveMessage(playerId).Subscribe([this, playerId](const std::string& line) {
    if (const auto shown = view.Stage().Find(playerId)) shown->plate.SetPartyChatMessage(line);
  });
}

// ---- what the player does

void LobbyInteractor::OpenDungeonSelector() {
  const auto mode = Is8Party(party) ? DungeonSelectMode::Lobby8 : DungeonSelectMode::Lobby4;
  selector = LobbyDungeonSelectorView::Open(mode, [this](uint32_t chosen) {
    if (party.IsLeader()) Run(SelectStage(chosen));
  });
}

Task<> LobbyInteractor::SelectStage(uint32_t chosen) {
  const uint32_t raidId = co_await RaidInteractor::AvailableRaidId(chosen, party.CurrentRoom()->Property().RaidId());
  if (!party.IsInRoom() || !party.IsLeader()) co_return;  // both may have changed meanwhile
  party.CurrentRoom()->SetRaidId(raidId);
  co_await dungeons::DungeonParty::SetStageIdAsync(chosen);
}

Task<> LobbyInteractor::PressStart() {
  if (!party.IsInRoom()) co_return;
  if (!dungeon.IsPlayable(isLeader)) co_return co_await TellCantChallenge(3011);
  if (!isLeader) {
    Own().SetIsReady(!Own().IsReady());
    if (Own().IsReady()) talk.SendReady();
    co_await party.UpdatePlayerPropertyAsync();
    co_return;
  }
  co_await (IsAllInLobby(*party.CurrentRoom()) ? StartBattle() : GatherLobby());
}

Task<> LobbyInteractor::GatherLobby() {
  auto call = party::RaiseEventFactory::ForOthers(party::PartyEvCode::GatherLobby);
  call.set_stage_id(stageId);
  co_await party.RaiseEventAsync(call);
  Run(WaitForMembers());
}

Task<> LobbyInteractor::WaitForMembers() {
  isGathering = true;
  ShowStartButton();
  co_await engine::Seconds(kGatherSeconds);
  isGathering = false;
  ShowStartButton();
}

Task<> LobbyInteractor::StartBattle() {
  const auto room = party.CurrentRoom();
  const int maxPlayers = room->Property().MaxPlayers();
  switch (dungeon.ValidateMemberCount(party.PlayerCount(), maxPlayers)) {
    case ErrorMemberCount::None:
      break;
    case ErrorMemberCount::Less:
      co_return co_await ui::Inform(Term("Lobby/MemberLessBattleField"));
    case ErrorMemberCount::Over:
      co_return co_await ui::Inform(Term("Lobby/MemberOverError"));
    case ErrorMemberCount::MaxPlayer:
      co_return co_await ui::Inform(Term("Lobby/MaxPlayerError", maxPlayers));
  }
  if (!IsAllPlayable(*room)) co_return co_await TellCantChallenge(3012);
  if (!battle.HasAllPlayers()) co_return co_await ui::Inform(Term("Lobby/MemberWaitingForConnection"));

  raids.Entering(true);
  co_await SetRoomState(RoomProperty::StateReady);
  if (co_await battle.WaitForReady()) {
    co_return battle.Enter(dungeon.IsRaid() ? MultiEntryOption::CreateForRaid(room->Property().RaidId(), room->Id(),
                                                                              room->Property().Name())
                                            : MultiEntryOption());
  }
  raids.Entering(false);
  co_await SetRoomState(RoomProperty::StateNone);
  co_await TellCantChallenge(3014);
}

Task<> LobbyInteractor::RepeatBattle() {
  constexpr double kRetrySeconds = 5;
  const auto canEnter = [this](uint32_t id) { return party.IsLeader() && id == stageId && dungeon.IsPlayable(true); };
  const auto enter = [this] {
    return state == RoomProperty::StateNone && IsAllPlayable(*party.CurrentRoom()) && battle.HasAllPlayers() &&
           view.StartButton().Press();
  };
  while (co_await battle::RepeatRun::Next({canEnter, enter}))
    co_await engine::Seconds(kRetrySeconds);  // still here then: the start has failed
}

Task<> LobbyInteractor::GiveUpBattle() {
  raids.Entering(false);
  co_await SetRoomState(RoomProperty::StateNone);
  co_await BreakMatchedRoom();
}

// Its players go on as a usual party.
Task<> LobbyInteractor::BreakMatchedRoom() {
  if (IsMatched()) co_await party.AutoMatchingRoomBreakAsync();
}

Task<> LobbyInteractor::Charge() {
  if (dungeon.ChallengeRights())
    co_await dungeons::DungeonChargeChallengeRights::StartSequence(dungeon.ChallengeRights());
  ShowStartButton();
}

// The next number gives the party's next battle a realtime room of its own.
void LobbyInteractor::Begin(const battle::BattleArgsPtr& args) {
  isInBattle = true;
  around.Begin(stageId);
  if (!party.IsInRoom()) return;
  const auto room = party.CurrentRoom();
  const uint32_t next = Own().BattleSequence() + 1;
  if (room->Property().Sequence() != next) room->SetSequence(next);
  if (!party.IsLeader()) return;
  room->SetRaidId(args->response->raidId);
  room->SetState(RoomProperty::StateBattle);
  party.UpdateRoomPropertyAsync().Forget();
}

// ---- matched parties

Task<> LobbyInteractor::StartMatchedBattle(uint32_t wantedStage, int playerCount) {
  view.SetWait(true);
  const MatchedParty matched(party, battle);
  if (!co_await matched.Gather(wantedStage, playerCount)) {
    leave.Leave("Lobby/AutoMatchingError");
    co_await party.TryLeaveAsync();
    co_return;
  }
  Run(KeepSendingReady());
  if (!party.IsLeader()) co_return;
  int code = !dungeon.IsPlayable(true) ? 3001 : !battle.HasAllPlayers() ? 3002 : 0;
  if (code == 0) {
    raids.Entering(true);
    co_await SetRoomState(RoomProperty::StateReady);
    if (co_await battle.WaitForReady()) co_return battle.Enter(MultiEntryOption::CreateForAutoMatch());
    raids.Entering(false);
    co_await SetRoomState(RoomProperty::StateNone);
    code = 3003;
  }
  view.SetWait(false);
  co_await BreakMatchedRoom();
  co_await TellCantChallenge(code);
}

// Nobody presses a button again when the word of a matched player got lost.
Task<> LobbyInteractor::KeepSendingReady() {
  while (IsMatched() && !isInBattle) {
    if (state == RoomProperty::StateReady) battle.Ready();
    co_await engine::Seconds(1);
  }
}

}  // namespace social
