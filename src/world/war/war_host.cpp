#include "world/war/war_host.h"

#include <algorithm>

#include "master/look_up.h"
#include "master/master_repository.h"
#include "net/chat/chat_category.h"
#include "pmaster/gvg.pb.h"
#include "realtime/server/realtime_server.h"
#include "world/war/war_guests.h"
#include "world/war/war_server.h"

namespace world {
namespace {

constexpr int kStepMilliseconds = 1000 / gvg::kFrameRate;

}  // namespace

struct WarHost::HostedWar {
  HostedWar(uint32_t battleFieldId, const WarTerms& terms, engine::DateTime start, int botCount, int64_t milliseconds)
      : server(battleFieldId, start, botCount, terms), steppedUntil(milliseconds) {}

  bool IsOver() const { return server.Model().state == gvg::eWarState::WarIsOver; }
  // Some battles outlive their war, and use it while they have a room.
  bool IsNeeded(realtime::RealtimeServer& rooms) const {
    return !IsOver() || !server.IsDeserted() || std::ranges::any_of(server.Rules().Fights(), [&](const auto& entry) {
      return rooms.FindRoom(entry.second.Battle().multiplayRoomId);
    });
  }

  void NoteArrivals(realtime::RealtimeServer& rooms) {
    for (const auto& [id, battle] : server.Model().battles) {
      auto* const fight = server.Rules().FindFight(id);
      const auto* const room = rooms.FindRoom(battle->multiplayRoomId);
      if (fight && room) fight->NoteArrivals(room->State());
    }
  }

  WarServer server;
  WarGuests guests;
  int64_t steppedUntil;
};

WarHost::WarHost(std::shared_ptr<const master::MasterData> tables) : tables(std::move(tables)) {}
WarHost::~WarHost() = default;

void WarHost::Step(int64_t milliseconds, int64_t unixNow) {
  const master::MasterRepository::Override worldsOwn(*tables);
  while (auto client = socket.NextArrival()) arrivals.push_back(std::move(*client));
  for (size_t i = 0; i < arrivals.size();) {
    const auto frame = arrivals[i].link->Receive();
    if (!frame && arrivals[i].link->State() != realtime::LinkState::Closed) {
      ++i;
      continue;
    }
    auto client = std::move(arrivals[i]);
    arrivals.erase(arrivals.begin() + static_cast<std::ptrdiff_t>(i));
    // May throw. The other arrivals follow in the next step.
    if (frame) Admit(std::move(client), *frame, milliseconds, unixNow);
  }

  for (auto& war : wars) {
    while (war.steppedUntil + kStepMilliseconds <= milliseconds) {
      war.steppedUntil += kStepMilliseconds;
      war.server.Step();
    }
  }
}

void WarHost::Finish() {
  const master::MasterRepository::Override worldsOwn(*tables);
  for (auto& war : wars)
    while (war.server.Model().state == gvg::eWarState::War) war.server.Step();
}

void WarHost::Admit(realtime::WebSocketHost::Arrival client, const std::string& firstFrame, int64_t milliseconds,
                    int64_t unixNow) {
  const auto wish = WarServer::Introduction(firstFrame);
  const uint64_t playerId = playerOf(client.token);
  if (playerId == 0 || !wish || wish->playerId != playerId) return;  // closes the connection
  const auto field = static_cast<uint32_t>(wish->battleFieldId);
  if (!master::Find<pmaster::GvgBattleField>(field)) return;
  auto terms = termsAt(playerId, field);
  if (!terms) return;  // the battle is over
  const auto running = std::ranges::find_if(wars, [&](const HostedWar& war) {
    return !war.IsOver() && war.server.Model().gvgBattleFieldId == field &&
           war.server.Rules().practiceId == terms->practiceId;
  });
  HostedWar& war = running != wars.end() ? *running : Open(field, std::move(*terms), milliseconds, unixNow);
  for (auto& other : wars)
    if (&other != &war) other.server.ForceOff(playerId);
  client.link->Keep();
  war.server.Accept(std::move(client.link), playerId, firstFrame);
}

WarHost::HostedWar& WarHost::Open(uint32_t battleFieldId, WarTerms terms, int64_t milliseconds, int64_t unixNow) {
  const auto start = gvg::GvgDateTime::ToLocalTime(engine::DateTime::FromUnixSeconds(unixNow));
  HostedWar& war = wars.emplace_back(battleFieldId, terms, start, botCount, milliseconds);
  WarRules& rules = war.server.Rules();
  rules.battleSeconds = battleSeconds;
  rules.records = records;
  if (!terms.guilds.empty()) rules.onEnd = [this, &rules](const auto& end) { onEnd(rules, end); };
  return war;
}

bool WarHost::MayChat(uint64_t playerId, const std::string& channel) const {
  return std::ranges::any_of(wars, [&](const HostedWar& war) {
    const gvg::War& model = war.server.Model();
    const auto isTheirs = [=](const auto& player) { return player && player->playerId == playerId; };
    return net::GvgChannel(static_cast<uint32_t>(model.gvgBattleFieldId)) == channel &&
           std::ranges::any_of(model.players, isTheirs);
  });
}

void WarHost::Meet(int attackerNo, int enemyNo) {
  const master::MasterRepository::Override worldsOwn(*tables);
  wars.back().server.Rules().Meet(attackerNo, enemyNo);
}

void WarHost::Defeat(int playerNo) {
  const master::MasterRepository::Override worldsOwn(*tables);
  wars.back().server.Rules().Defeat(playerNo);
}

void WarHost::End(gvg::eWarEndReason reason, gvg::eTeam winner) {
  const master::MasterRepository::Override worldsOwn(*tables);
  wars.back().server.Rules().End(reason, winner);
}

WarFight* WarHost::FindFight(const std::string& room) {
  for (auto& war : wars)
    if (auto* const fight = war.server.Rules().FindFight(room)) return fight;
  return nullptr;
}

bool WarHost::AdmitsToBattle(uint64_t playerId, const std::string& room) {
  if (const auto* const fight = FindFight(room)) return fight->Admits(playerId);
  return std::ranges::none_of(wars, [&](const HostedWar& war) { return war.server.Rules().HasRoom(room); });
}

void WarHost::StepBattles(realtime::RealtimeServer& rooms) {
  const master::MasterRepository::Override worldsOwn(*tables);
  for (auto& war : wars) {
    war.guests.Step(war.server, rooms);
    war.NoteArrivals(rooms);
  }
  std::erase_if(wars, [&rooms](const HostedWar& war) { return !war.IsNeeded(rooms); });
}

}  // namespace world
