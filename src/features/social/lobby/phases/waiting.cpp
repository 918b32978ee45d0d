#include "features/social/lobby/phases/waiting.h"

#include "app/text/localized_format_string.h"
#include "engine/task/waits.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/social/lobby/phases/lobby.h"
#include "features/social/lobby/rules/lobby_members.h"
#include "features/social/lobby/screen/field_lobby_root_behaviour.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/party_menu/lobby_dungeon_selector_view.h"
#include "ui/alerts/alert_dialog.h"

namespace social {

using app::Term;
using engine::Task;
using party::RoomProperty;

Waiting::Waiting(Lobby& lobby) : lobby(lobby) {
  lobby.view.SetWait(false);
  lobby.raids.Entering(false);
  lobby.battle.Unready();
  subscriptions << lobby.view.ObserveDungeonSelect().Subscribe([this](auto) { OpenSelector(); })
                << lobby.party.EventListener().ObserveRoomLeaderChanged().Subscribe([this](const auto&) {
                     if (!this->lobby.party.IsLeader()) selector.Clear();
                   });
  RunOn(lobby.view.StartButton().ObserveStart(), [this] { return PressStart(); });
}

void Waiting::OpenSelector() {
  const bool isFor8 =
      lobby.party.IsInRoom() && lobby.party.CurrentRoom()->Property().MaxPlayers() == RoomProperty::MaxPlayer8;
  selector = LobbyDungeonSelectorView::Open(isFor8 ? DungeonSelectMode::Lobby8 : DungeonSelectMode::Lobby4,
                                            [this](uint32_t chosen) {
                                              if (lobby.party.IsLeader()) Run(SelectStage(chosen));
                                            });
}

Task<> Waiting::SelectStage(uint32_t chosen) {
  auto& party = lobby.party;
  const uint32_t raidId = co_await RaidInteractor::AvailableRaidId(chosen, party.CurrentRoom()->Property().RaidId());
  if (!party.IsLeader()) co_return;  // another player may lead now
  party.CurrentRoom()->SetRaidId(raidId);
  co_await dungeons::DungeonParty::SetStageIdAsync(chosen);
}

Task<> Waiting::PressStart() {
  if (!lobby.party.IsInRoom()) co_return;
  const bool isLeader = lobby.party.IsLeader();
  if (!lobby.dungeon.IsPlayable(isLeader)) co_return lobby.TellCantChallenge(3011);
  if (isLeader) co_return co_await (IsAllInLobby(*lobby.party.CurrentRoom()) ? Start() : CallOthers());
  lobby.Own().SetIsReady(!lobby.Own().IsReady());
  if (lobby.Own().IsReady()) lobby.talk.SendReady();
  co_await lobby.party.UpdatePlayerPropertyAsync();
}

Task<> Waiting::CallOthers() {
  auto call = party::RaiseEventFactory::ForOthers(party::PartyEvCode::GatherLobby);
  call.set_stage_id(lobby.dungeon.StageId());
  co_await lobby.party.RaiseEventAsync(call);
  Run(WaitForOthers());
}

Task<> Waiting::WaitForOthers() {
  constexpr double kSeconds = 20;
  hasCalled = true;
  lobby.changed.OnNext({});
  co_await engine::Seconds(kSeconds);
  hasCalled = false;
  lobby.changed.OnNext({});
}

// Changes the room's state, which starts the battle for all members.
Task<> Waiting::Start() {
  const auto room = lobby.party.CurrentRoom();
  const int maxPlayers = room->Property().MaxPlayers();
  switch (lobby.dungeon.ValidateMemberCount(lobby.party.PlayerCount(), maxPlayers)) {
    case ErrorMemberCount::None:
      break;
    case ErrorMemberCount::Less:
      co_return co_await ui::Inform(Term("Lobby/MemberLessBattleField"));
    case ErrorMemberCount::Over:
      co_return co_await ui::Inform(Term("Lobby/MemberOverError"));
    case ErrorMemberCount::MaxPlayer:
      co_return co_await ui::Inform(Term("Lobby/MaxPlayerError", maxPlayers));
  }
  if (!IsAllPlayable(*room)) co_return lobby.TellCantChallenge(3012, NamesOfUnable(*room));
  if (!lobby.battle.HasAllPlayers())
    co_return co_await ui::Inform(Term("Lobby/MemberWaitingForConnection", lobby.battle.NamesOfAbsent()));
  co_await lobby.SetState(RoomProperty::StateReady);
}

}  // namespace social
