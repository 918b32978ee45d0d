#include "world/referee/battle_guests.h"

#include <algorithm>

#include "realtime/server/realtime_server.h"
#include "realtime/service/properties.h"
#include "world/party/party_services.h"

namespace world {

namespace {

bool IsReady(const realtime::ServerRoom& room) {
  return std::ranges::all_of(room.State().players, [](const auto& player) {
    return realtime::PlayerProperty::GetBattleState(player.properties) == realtime::BattleState::ReadyInLobby;
  });
}

struct GuestVisitor final : realtime::Visitor {
  void Tell(const realtime::protocol::Notice&) override {}
  bool HasClient() const override { return false; }
};

}  // namespace

BattleGuests::BattleGuests() = default;
BattleGuests::~BattleGuests() = default;

realtime::Table BattleGuests::Properties(uint8_t team) {
  return realtime::PlayerProperty::Clear()
      .SetBattleState(realtime::BattleState::ReadyInLobby)
      .SetTeam(team)
      .Properties();
}

void BattleGuests::Step(PartyServices& parties, realtime::RealtimeServer& server) {
  std::map<uint64_t, realtime::ServerRoom*> wanted;
  for (const auto& [name, party] : parties.GuestsByBattle()) {
    auto* const room = server.FindRoom(name);
    if (!room || !room->HasClients()) continue;
    for (const uint64_t guest : party.guests) wanted[guest] = room;

    const auto& leader = visitors[party.guests.front()];
    if (party.stageId == 0 || !leader || leader->room != room || !IsReady(*room)) continue;
    room->Raise(*leader, {.code = static_cast<uint8_t>(realtime::EvCode::BattleEnter),
                          .content = realtime::Table{{"stage_id", static_cast<int32_t>(party.stageId)}}});
    parties.BeginBattle(name);
  }
  Follow(wanted);
}

void BattleGuests::Follow(const std::map<uint64_t, realtime::ServerRoom*>& wanted) {
  for (const auto& [guest, visitor] : visitors) {
    const auto place = wanted.find(guest);
    if (visitor && visitor->room && (place == wanted.end() || visitor->room != place->second))
      visitor->room->Leave(*visitor, false);
  }
  for (const auto& [guest, room] : wanted) Enter(guest, *room);
}

void BattleGuests::Enter(uint64_t guest, realtime::ServerRoom& room) {
  auto& visitor = visitors[guest];
  if (!visitor) visitor = std::make_unique<GuestVisitor>();
  if (visitor->room) return;
  visitor->userId = std::to_string(guest);
  room.Enter(*visitor, Properties(), false);
}

}  // namespace world
