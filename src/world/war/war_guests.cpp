#include "world/war/war_guests.h"

#include <algorithm>

#include "features/gvg/field/rules/battle_entry.h"
#include "realtime/server/realtime_server.h"
#include "realtime/service/properties.h"
#include "realtime/service/room_operations.h"
#include "world/referee/battle_guests.h"
#include "world/war/war_entries.h"
#include "world/war/war_server.h"

namespace world {
namespace {

using realtime::EvCode;

bool HasBegun(const realtime::ServerRoom& room) {
  return realtime::RoomProperty::GetStageId(room.State().properties) != 0;
}

bool IsReady(const realtime::ServerRoom& room) {
  return std::ranges::all_of(room.State().players, [](const auto& player) {
    return realtime::PlayerProperty::GetBattleState(player.properties) == realtime::BattleState::ReadyInLobby;
  });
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
    const auto battle = war.FindBattle(player.battleId);
    auto* const room = battle ? rooms.FindRoom(battle->multiplayRoomId) : nullptr;
    const bool isPlayed = room && room->HasClients();

    auto& guest = guests[bot.playerNo];
    if (!guest) guest = std::make_unique<Guest>();
    if (guest->room && (!isPlayed || guest->room != room)) guest->room->Leave(*guest, false);
    if (!isPlayed) continue;

    const bool isPrepared = prepared.contains(room->State().name), hasBegun = HasBegun(*room) && !isPrepared;
    if (!guest->room) {
      if (isPrepared || hasBegun || std::ranges::count(StartersOf(*battle), player.playerNo) > 0)
        Enter(*guest, *room, player.playerId, gvg::TeamNumber(player.team));
      continue;  // the battle is started when all are there
    }
    if (guest->hasAsked) continue;
    if (hasBegun) {
      guest->Ask(EvCode::GvgIntrudeEntry);
    } else if (battle->battleMasterNo == player.playerNo && room->State().players.size() > 1 && IsReady(*room)) {
      prepared.erase(room->State().name);
      guest->Ask(EvCode::GvgEntry);
    }
  }
}

bool WarGuests::AreFighting() const {
  return std::ranges::any_of(guests, [](const auto& entry) { return entry.second && entry.second->room; });
}

// A battle between bots has no realtime room until a player joins it. The room then looks as if the battle was running.
void WarGuests::OpenRooms(WarServer& server, realtime::RealtimeServer& rooms) {
  constexpr int32_t kPatience = 30'000;  // milliseconds
  const gvg::War& war = server.Model();
  std::erase_if(prepared, [&rooms](const std::string& name) { return !rooms.FindRoom(name); });
  const auto isBot = [&server](int playerNo) {
    return std::ranges::count(server.Bots(), playerNo, &WarBot::playerNo) > 0;
  };
  for (const auto& [id, battle] : war.battles) {
    const bool isJoined = std::ranges::all_of(StartersOf(*battle), isBot) &&
                          !std::ranges::all_of(battle->inPlayers, isBot, &gvg::Player::playerNo);
    if (!isJoined || rooms.FindRoom(battle->multiplayRoomId)) continue;
    auto options = realtime::RoomCreate::GetDefaultRoomOptions();
    options.maxPlayers = 2 * gvg::kBattleJoinMax;
    options.emptyRoomTtl = kPatience;
    const auto stageId = EntryOf(war, battle->multiplayRoomId, battle->inPlayers.front()->playerId)->stageId;
    options.customRoomProperties = {{realtime::PropertyDefinition::KeyStageId, static_cast<int32_t>(stageId)}};
    rooms.OpenRoom(battle->multiplayRoomId, options);
    prepared.insert(battle->multiplayRoomId);
    server.Rules().WaitForPlayers(id);
  }
}

void WarGuests::Enter(Guest& guest, realtime::ServerRoom& room, uint64_t playerId, uint8_t team) const {
  guest.userId = std::to_string(playerId);
  guest.hasAsked = false;
  room.Enter(guest, BattleGuests::Properties(team), false);
}

}  // namespace world
