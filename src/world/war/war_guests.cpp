#include "world/war/war_guests.h"

#include <algorithm>

#include "features/gvg/field/rules/battle_entry.h"
#include "realtime/server/realtime_server.h"
#include "realtime/service/properties.h"
#include "realtime/service/room_operations.h"
#include "world/referee/battle_guests.h"
#include "world/war/war_server.h"

namespace world {
namespace {

using realtime::EvCode;

bool IsReady(const realtime::ServerRoom& room) {
  return std::ranges::all_of(room.State().players, [](const auto& player) {
    return realtime::PlayerProperty::GetBattleState(player.properties) == realtime::BattleState::ReadyInLobby;
  });
}

// Whether bots have started the battle, and players have joined it.
bool IsJoinedByPlayers(const WarFight& fight, const std::vector<WarBot>& bots) {
  const auto isBot = [&bots](const auto& player) {
    return std::ranges::count(bots, player->playerNo, &WarBot::playerNo) > 0;
  };
  const auto& players = fight.Battle().inPlayers;
  return !std::ranges::all_of(players, isBot) &&
         std::ranges::all_of(players, [&](const auto& player) { return isBot(player) || !fight.IsStarter(*player); });
}

}  // namespace

struct WarGuests::Guest final : realtime::Visitor {
  void Tell(const realtime::protocol::Notice&) override {}
  bool HasClient() const override { return false; }
  void Ask(EvCode code) {
    room->Raise(*this, {.code = static_cast<uint8_t>(code)});
    hasAsked = true;
  }

  bool hasAsked = false;  // to start the battle or to join it
};

WarGuests::WarGuests() = default;
WarGuests::~WarGuests() = default;

void WarGuests::Step(WarServer& server, realtime::RealtimeServer& rooms) {
  const gvg::War& war = server.Model();
  OpenRooms(server, rooms);
  for (const WarBot& bot : server.Bots()) {
    const gvg::Player& player = *war.GetPlayer(bot.playerNo);
    const auto* const fight = server.Rules().FindFight(player.battleId);
    auto* const room = fight ? rooms.FindRoom(fight->Battle().multiplayRoomId) : nullptr;
    const bool isPlayed = room && room->HasClients();

    auto& guest = guests[bot.playerNo];
    if (!guest) guest = std::make_unique<Guest>();
    if (guest->room && (!isPlayed || guest->room != room)) guest->room->Leave(*guest, false);
    if (!isPlayed) continue;

    if (!guest->room) {
      if (fight->Admits(player.playerId)) Enter(*guest, *room, player.playerId, gvg::TeamNumber(player.team));
      continue;  // the battle is started when all are there
    }
    if (guest->hasAsked) continue;
    if (fight->IsFought()) {
      guest->Ask(EvCode::GvgIntrudeEntry);
    } else if (fight->Battle().battleMasterNo == player.playerNo && fight->MayBegin(room->State()) && IsReady(*room)) {
      guest->Ask(EvCode::GvgEntry);
    }
  }
}

// A battle between bots has no realtime room until a player joins it. The room then looks as if the battle was running.
void WarGuests::OpenRooms(WarServer& server, realtime::RealtimeServer& rooms) {
  constexpr int32_t kPatience = 30'000;  // milliseconds
  for (const auto& [id, battle] : server.Model().battles) {
    auto* const fight = server.Rules().FindFight(id);
    if (!fight || !IsJoinedByPlayers(*fight, server.Bots()) || rooms.FindRoom(battle->multiplayRoomId)) continue;
    auto options = realtime::RoomCreate::GetDefaultRoomOptions();
    options.maxPlayers = 2 * gvg::kBattleJoinMax;
    options.emptyRoomTtl = kPatience;
    options.customRoomProperties = {
        {realtime::PropertyDefinition::KeyStageId, static_cast<int32_t>(fight->Entry().stageId)}};
    rooms.OpenRoom(battle->multiplayRoomId, options);
    fight->ExpectPlayers();
  }
}

void WarGuests::Enter(Guest& guest, realtime::ServerRoom& room, uint64_t playerId, uint8_t team) const {
  guest.userId = std::to_string(playerId);
  guest.hasAsked = false;
  room.Enter(guest, BattleGuests::Properties(team), false);
}

}  // namespace world
