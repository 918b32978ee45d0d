// The objects that the phases of a lobby share: the party, the screen and the entry into the battle.
//
// A lobby is in one phase at a time. `Waiting`: the party chooses a stage and gets ready. `Gathering`: an automatically
// matched party waits for all its members. `Starting`: the battle is about to begin. `InBattle`: the battle loads.
// Leaving a phase ends its subscriptions and tasks.

#pragma once

#include "features/social/lobby/entry/leave_interactor.h"
#include "features/social/lobby/entry/lobby_battle.h"
#include "features/social/lobby/entry/lobby_battle_around_presenter.h"
#include "features/social/lobby/raids/raid_interactor.h"
#include "features/social/lobby/rules/auto_talk_interactor.h"
#include "features/social/lobby/rules/lobby_dungeon.h"
#include "features/social/lobby/rules/lobby_room.h"
#include "features/social/lobby/rules/party_chat_repository.h"
#include "features/social/party/rules/party_properties.h"

namespace social {

class FieldLobbyRootBehaviour;

struct Lobby : engine::TaskOwner {
  // `comesBack` is whether the battle returns to this lobby.
  Lobby(party::PartyInstance& party, FieldLobbyRootBehaviour& view, bool comesBack);

  party::PlayerProperty& Own() const;
  void SendOwn() const;
  engine::Task<> SetState(int32_t value) const;  // changes the room's state; only its leader can
  void CallOff();                                // cancels the start, even if that destroys the calling phase
  engine::Task<> MakeUsual() const;              // cancels the start and turns a matched party into a usual one
  void TellCantChallenge(int code, const std::string& names = app::Term("Lobby/Somebody")) const;

  party::PartyInstance& party;
  FieldLobbyRootBehaviour& view;
  ChatRepository chat;
  AutoTalkInteractor talk;
  LobbyBattle battle;
  LobbyBattleAroundPresenter around;
  LeaveInteractor leave;
  RaidInteractor raids;

  LobbyRoom room;  // the party's room after the last change
  LobbyDungeon dungeon;
  rx::Subject<rx::Unit> changed;  // emits when a phase has changed something that the screen shows
};

}  // namespace social
