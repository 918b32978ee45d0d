#include "world/referee/mercenaries.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "world/arena/arena_league.h"
#include "world/database.h"
#include "world/referee/battles.h"
#include "world/referee/raid_battle.h"

namespace world {
namespace {

constexpr int16_t kPlaces = 4;

// In raids everybody is ranked by their own damage, and a guild's war is fought by its members.
bool IsForParties(const Fight& fight) {
  constexpr uint32_t kAloneOnly = 1;
  const auto content = master::GetContentType(fight.stage);
  return fight.stage.party_type() != kAloneOnly && content != proto::ContentsType::Arena &&
         !RaidBattle::HasBoss(fight) && content != proto::ContentsType::Fortress;
}

std::vector<uint64_t> RunningHires(Request& request) {
  std::vector<uint64_t> players;
  for (const auto& [id, hire] : request.Data().mercenary_hire().list()) {
    const auto end = app::AppDateTime::TryParseDateTime(hire.expired_at());
    if (end && request.Now() < *end && request.World().database.FindPlayer(id)) players.push_back(id);
  }
  std::ranges::sort(players);
  return players;
}

}  // namespace

void AddMercenaries(Fight& fight, Battles& battles) {
  if (!IsForParties(fight)) return;
  uint64_t employer = 0;
  for (const auto& deck : fight.decks) {
    if (deck.OwnerId() == 0) continue;
    if (employer != 0) return;
    employer = deck.playerId;
  }
  if (employer == 0) return;
  battles.Edit(employer, [&](Request& request) {
    const auto hired = RunningHires(request);
    auto next = hired.begin();
    for (int16_t place = 1; place <= kPlaces && next != hired.end(); ++place) {
      if (fight.Find(place)) continue;
      auto deck = ArenaDeck(request, *next, place);
      deck.hiredId = *next++;
      fight.decks.push_back(std::move(deck));
    }
  });
}

}  // namespace world
