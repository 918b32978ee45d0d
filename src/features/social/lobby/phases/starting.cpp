#include "features/social/lobby/phases/starting.h"

#include "engine/task/waits.h"
#include "features/social/lobby/phases/lobby.h"
#include "features/social/lobby/screen/field_lobby_root_behaviour.h"
#include "features/social/party/rules/party_instance.h"

namespace social {

using battle::MultiEntryOption;
using engine::Task;

Starting::Starting(Lobby& lobby, bool isAutomatic) : lobby(lobby), isAutomatic(isAutomatic) {
  lobby.view.SetWait(true);
  lobby.raids.Entering(true);
  lobby.battle.Ready();
  if (isAutomatic) Run(KeepSendingReady());
  if (lobby.party.IsLeader()) Run(Enter());
}

// In a matched party nobody would press a button again if the message were lost, so it is repeated.
Task<> Starting::KeepSendingReady() {
  for (;;) {
    co_await engine::Seconds(1);
    lobby.battle.Ready();
  }
}

Task<> Starting::Enter() {
  if (!co_await lobby.battle.WaitForReady()) {
    lobby.TellCantChallenge(isAutomatic ? 3003 : 3014, lobby.battle.NamesOfUnready());
    co_return lobby.CallOff();
  }
  if (isAutomatic) co_return lobby.battle.Enter(MultiEntryOption::CreateForAutoMatch());
  const auto room = lobby.party.CurrentRoom();
  lobby.battle.Enter(lobby.dungeon.IsRaid() ? MultiEntryOption::CreateForRaid(room->Property().RaidId(), room->Id(),
                                                                              room->Property().Name())
                                            : MultiEntryOption());
}

}  // namespace social
