#include "world/party/party_standings.h"

#include "world/database.h"
#include "world/handlers/social/player_summaries.h"
#include "world/party/party_services.h"
#include "world/people.h"
#include "world/server/api.h"

namespace world {

void PartyStandings::MeasureStrength(int64_t milliseconds, int64_t unixNow) {
  constexpr int64_t kPeriodMs = 1000;
  const bool isDue = milliseconds >= nextMeasurement;
  if (isDue) nextMeasurement = milliseconds + kPeriodMs;
  auto ids = parties.Listening();
  std::erase_if(ids, [&](uint64_t id) { return !database.FindPlayer(id) || (!isDue && strengths.contains(id)); });
  if (ids.empty()) return;
  api.Edit(0, unixNow, [&](Request& request) {
    for (const uint64_t id : ids) strengths[id] = SummaryOf(request, id);
  });
  Refresh();
}

void PartyStandings::Update() {
  if (changesSent == database.PlayerChanges()) return;
  changesSent = database.PlayerChanges();
  std::map<uint64_t, PartyStanding> people;
  for (const auto& [id, player] : database.Players()) {
    const auto& data = player.Read<proto::StoredData>();
    auto& standing = people[id];
    standing.nickname = data.player().nickname();
    standing.guildId = data.guild_info().guild_id();
    standing.jobLevel = CurrentJobLevel(data);
    for (const auto& [other, record] : data.block().list()) standing.blocked.insert(other);
    const auto online = strengths.find(id);
    const auto& strength = online == strengths.end() ? player.Read<proto::PlayerSummary>() : online->second;  // a bot's
    standing.power = strength.power();
  }
  parties.Rooms()->SetPeople(std::move(people));
}

}  // namespace world
