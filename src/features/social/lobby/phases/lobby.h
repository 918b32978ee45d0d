// What the phases of a lobby work with: the party, the screen, and the way into the battle.
//
// A lobby is in one phase at a time. `Waiting`: the party chooses a stage and gets ready. `Gathering`: strangers whom
// the service has matched wait for each other. `Starting`: the battle is about to begin. `InBattle`: it loads. Whatever
// a phase listens to and waits for ends with it.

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
  // `comesBack`: the way back from the battle leads here again.
  Lobby(party::PartyInstance& party, FieldLobbyRootBehaviour& view, bool comesBack);

  party::PlayerProperty& Own() const;
  void SendOwn() const;
  engine::Task<> SetState(int32_t value) const;  // of the room; only its leader does
  void CallOff();                                // the start, even if the phase that calls it ends with it
  engine::Task<> MakeUsual() const;              // the same: the party waits, also one that was matched
  void TellCantChallenge(int code) const;

  party::PartyInstance& party;
  FieldLobbyRootBehaviour& view;
  ChatRepository chat;
  AutoTalkInteractor talk;
  LobbyBattle battle;
  LobbyBattleAroundPresenter around;
  LeaveInteractor leave;
  RaidInteractor raids;

  LobbyRoom room;  // as it was followed last
  LobbyDungeon dungeon;
  rx::Subject<rx::Unit> changed;  // a phase has: the screen is out of date
};

}  // namespace social
