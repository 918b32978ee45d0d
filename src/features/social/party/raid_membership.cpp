#include "features/social/party/raid_membership.h"

#include <algorithm>
#include <ranges>

#include "app/text/localized_format_string.h"
#include "features/social/party/connecting.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "scene/navigation/router.h"
#include "ui/messages/general_message.h"

namespace social::party {
namespace {

bool IsOneOf(std::string_view screen, std::initializer_list<std::string_view> beginnings) {
  return std::ranges::any_of(beginnings, [screen](auto beginning) { return screen.starts_with(beginning); });
}

// Menus that the player has opened from the lobby lead back there. Other battles and stories end the visit.
bool IsAtRaid() {
  for (const auto& visit : scene::Router::Instance().Histories() | std::views::reverse) {
    if (IsOneOf(visit->name, {"field_lobby", "battle"})) return true;
    if (IsOneOf(visit->name, {"field_normal", "dungeon_", "arena_", "gvg_"})) return false;
  }
  return true;  // the client is starting, and may resume the battle
}

}  // namespace

void LeaveRaidPartyElsewhere() {
  auto& party = CurrentParty::Get();
  // A party that matching fills stays together until its battle.
  if (!party.IsForRaid() || party.IsAutoMatching() || IsAtRaid()) return;
  if (party.PlayerCount() > 1) ui::GeneralMessage::Instance().PostNoticeDialog(app::Term("Party/RaidLeft"));
  Connecting(party.TryLeaveAsync()).Forget();  // until then, "Start" would lead back to the lobby
}

}  // namespace social::party
