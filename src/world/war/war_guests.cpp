#include "world/war/war_guests.h"

#include <algorithm>

#include "features/gvg/field/rules/battle_entry.h"
#include "realtime/server/realtime_server.h"
#include "realtime/service/properties.h"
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

// One of the two who met. Others join when it has begun.
bool IsDuellist(const gvg::Battle& battle, const gvg::Player& player) {
  return battle.battleType == gvg::eBattleType::Player &&
         battle.sides.at(player.team).joinPlayerHistory.front() == player.playerNo;
}

std::vector<gvg::PlayerPtr> Duellists(const gvg::War& war, const gvg::Battle& battle) {
  const auto firstOf = [&](gvg::eTeam team) { return war.GetPlayer(battle.sides.at(team).joinPlayerHistory.front()); };
  return {firstOf(battle.battleMasterTeam), firstOf(gvg::Opponent(battle.battleMasterTeam))};
}

}  // namespace

struct WarGuests::Guest final : realtime::Visitor {
  void Tell(const realtime::protocol::Notice&) override {}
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
  for (const WarBot& bot : server.Bots()) {
    const gvg::Player& player = *war.GetPlayer(bot.playerNo);
    const auto battle = war.FindBattle(player.battleId);
    auto* const room = battle ? rooms.FindRoom(battle->multiplayRoomId) : nullptr;
    const bool isPlayed = room && !std::ranges::all_of(room->State().players, BattleGuests::IsGuest);

    auto& guest = guests[bot.playerNo];
    if (!guest) guest = std::make_unique<Guest>();
    if (guest->room && (!isPlayed || guest->room != room)) guest->room->Leave(*guest, false);
    if (!isPlayed) continue;

    const bool isDuellist = IsDuellist(*battle, player);
    if (!guest->room && (isDuellist || HasBegun(*room)))
      Enter(*guest, *room, player.playerId, gvg::TeamNumber(player.team));
    if (!guest->room || guest->hasAsked) continue;
    if (HasBegun(*room)) {
      if (!isDuellist) guest->Ask(EvCode::GvgIntrudeEntry, gvg::MakeIntrusion(war, *battle, player));
    } else if (battle->battleMasterNo == player.playerNo && room->State().players.size() > 1 && IsReady(*room)) {
      guest->Ask(EvCode::GvgEntry, gvg::MakeBattleEntry(war, *battle, Duellists(war, *battle)).request);
    }
  }
}

void WarGuests::Enter(Guest& guest, realtime::ServerRoom& room, uint64_t playerId, uint8_t team) const {
  guest.userId = std::to_string(playerId);
  guest.hasAsked = false;
  room.Enter(guest, BattleGuests::Properties(team), false);
}

}  // namespace world
