#include "features/guild/raid/raid_lobby.h"

#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/dungeons/stages/start/dungeon_battle_entry.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "scene/navigation/transition.h"
#include "streaming/party.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace guild {

using dungeons::DungeonParty;
using social::party::CurrentParty;
using social::party::RoomProperty;

engine::Task<bool> LeadParty() {
  auto& party = CurrentParty::Get();
  const auto forGuild = RoomProperty::With(LumoParty::RoomVisibility::Guild);
  if (!party.IsInRoom()) co_await party.ConnectAndCreateRoomAsync(forGuild, /*isForRaid=*/true);
  if (party.IsLeader()) co_return true;
  if (!party.IsInRoom())
    co_await ui::Inform(app::Term("Dungeon/GuildPartyFailed"));
  else if (co_await ui::Confirm(app::Term("Dungeon/GuildOnlyLeaderStarts"), app::Term("Party/Lobby")))
    scene::Transition::Jump("field_lobby");
  co_return false;
}

void JumpRaidLobby(uint32_t stageId, uint32_t raidId) {
  if (!DungeonParty::IsLeader()) return engine::LogError("Is not a leader.");
  const auto room = CurrentParty::Get().CurrentRoom();
  room->SetRaidId(raidId);
  room->SetGuildId(GuildUtils::OwnGuildId());
  dungeons::JumpLobby(stageId);
}

}  // namespace guild
