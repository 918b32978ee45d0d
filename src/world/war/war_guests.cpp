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

bool HasBegun(const realtime::ServerRoom& room) {
  return realtime::RoomProperty::GetStageId(room.State().properties) != 0;
}

bool IsReady(const realtime::ServerRoom& room) {
  return std::ranges::all_of(room.State().players, [](const auto& player) {
    return realtime::PlayerProperty::GetBattleState(player.properties) == realtime::BattleState::ReadyInLobby;
  });
}

// Who began the battle: the attacker, and in a duel the one who was attacked.
std::vector<int> StartersOf(const gvg::Battle& battle) {
  std::vector<int> starters{battle.battleMasterNo};
  if (battle.battleType == gvg::eBattleType::Player)
    starters.push_back(battle.sides.at(gvg::Opponent(battle.battleMasterTeam)).joinPlayerHistory.front());
  return starters;
}

// The starters first.
std::vector<gvg::ConstPlayerPtr> FightersOf(const gvg::War& war, const gvg::Battle& battle) {
  std::vector<gvg::ConstPlayerPtr> fighters;
  for (const int starter : StartersOf(battle)) fighters.push_back(war.GetPlayer(starter));
  for (const auto& player : battle.inPlayers)
    if (std::ranges::count(fighters, player->playerNo, &gvg::Player::playerNo) == 0) fighters.push_back(player);
  return fighters;
}

}  // namespace

struct WarGuests::Guest final : realtime::Visitor {
  void Tell(const realtime::protocol::Notice&) override {}
  bool HasClient() const override { return false; }
  void Ask(EvCode code, realtime::Content content) {
    room->Raise(*this, {.code = static_cast<uint8_t>(code), .content = std::move(content)});
    hasAsked = true;
  }

  bool hasAsked = false;  // for the battle, or to join it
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
    const bool isPlayed = room && !std::ranges::all_of(room->State().players, BattleGuests::IsGuest);

    auto& guest = guests[bot.playerNo];
    if (!guest) guest = std::make_unique<Guest>();
    if (guest->room && (!isPlayed || guest->room != room)) guest->room->Leave(*guest, false);
    if (!isPlayed) continue;

    const bool isPrepared = prepared.contains(room->State().name), hasBegun = HasBegun(*room) && !isPrepared;
    if (!guest->room) {
      if (isPrepared || hasBegun || std::ranges::count(StartersOf(*battle), player.playerNo) > 0)
        Enter(*guest, *room, player.playerId, gvg::TeamNumber(player.team));
      continue;  // all are there before one of them asks for the battle
    }
    if (guest->hasAsked) continue;
    if (hasBegun) {
      guest->Ask(EvCode::GvgIntrudeEntry, gvg::MakeIntrusion(war, *battle, player));
    } else if (battle->battleMasterNo == player.playerNo && room->State().players.size() > 1 && IsReady(*room)) {
      prepared.erase(room->State().name);
      guest->Ask(EvCode::GvgEntry, gvg::MakeBattleEntry(war, *battle, FightersOf(war, *battle)).request);
    }
  }
}

bool WarGuests::AreFighting() const {
  return std::ranges::any_of(guests, [](const auto& entry) { return entry.second && entry.second->room; });
}

// What bots fight among themselves needs no room, until a player joins them. It looks as if the battle had begun there.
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
    const auto stageId = gvg::MakeBattleEntry(war, *battle, FightersOf(war, *battle)).request.stageId;
    options.customRoomProperties = {{realtime::PropertyDefinition::KeyStageId, static_cast<int32_t>(stageId)}};
    rooms.OpenRoom(battle->multiplayRoomId, options);
    prepared.insert(battle->multiplayRoomId);
    server.Room().WaitForPlayers(id);
  }
}

void WarGuests::Enter(Guest& guest, realtime::ServerRoom& room, uint64_t playerId, uint8_t team) const {
  guest.userId = std::to_string(playerId);
  guest.hasAsked = false;
  room.Enter(guest, BattleGuests::Properties(team), false);
}

}  // namespace world
