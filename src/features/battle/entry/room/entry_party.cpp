#include "features/battle/entry/room/entry_party.h"

#include "engine/log.h"
#include "features/battle/flow/endings/battle_party.h"
#include "ui/messages/not_built.h"

namespace battle {

engine::Task<std::optional<MultiEntryOption>> EntryParty::CreateForRaidAsync() {
  if (BattleParty::IsInRoom()) throw engine::InvalidOperation("Already in party.");
  ui::NotBuilt("opening a party room");
  co_return std::nullopt;
}

engine::Task<> EntryParty::JoinAsync(std::string partyId) {
  if (partyId.empty()) {
    engine::LogError("Failed to join party. PartyId is null or empty.");
  } else {
    ui::NotBuilt("joining a party room");
  }
  return engine::Finished();
}

engine::Task<> EntryParty::ChangeBattleStatusAsync(const realtime::messages::BattleEnterResponse&) {
  if (BattleParty::IsInRoom()) ui::NotBuilt("the party room's battle state");
  return engine::Finished();
}

engine::Task<> EntryParty::LeaveUnlessWaitingAsync() { return BattleParty::TryLeaveAsync(); }

void EntryParty::SetAutoBattleNum(int32_t) {
  if (BattleParty::IsInRoom()) ui::NotBuilt("the party room's repeat count");
}

}  // namespace battle
