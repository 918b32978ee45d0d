#include "world/referee/battles.h"

#include <limits>

#include "engine/loop/callback_list.h"
#include "engine/rx/disposable.h"
#include "master/look_up.h"
#include "pmaster/stage.pb.h"
#include "realtime/server/realtime_server.h"
#include "world/belongings.h"
#include "world/database.h"
#include "world/handlers/guild/raids.h"
#include "world/referee/background_referee.h"
#include "world/referee/referee.h"
#include "world/referee/roster.h"
#include "world/server/api.h"

namespace world {

void Battles::Serve(realtime::RealtimeServer& rooms) {
  server = &rooms;
  rooms.AddPlugin("BattlePlugin",
                  [this](realtime::ServerRoom& room) { return std::make_unique<Referee>(room, *this); });
  rooms.AddPlugin("BattleBackgroundPlugin",
                  [this](realtime::ServerRoom& room) { return std::make_unique<BackgroundReferee>(room, *this); });
}

void Battles::HangUp(uint64_t playerId) {
  server->HangUp(std::to_string(playerId), realtime::DisconnectCause::ServerTimeout);
}

std::shared_ptr<Fight> Battles::NewFight(uint32_t stageId, const std::vector<uint32_t>& waveIds) {
  const auto fight = std::make_shared<Fight>(Existing(master::Find<pmaster::Stage>(stageId)),
                                             random.Next(std::numeric_limits<int>::max()), waveIds);
  fight->begunAt = UnixNow();
  fight->listener.takePotion = [this](uint64_t playerId, uint32_t itemId) { return TakePotion(playerId, itemId); };
  lastFight = fight;
  return fight;
}

void Battles::Edit(uint64_t playerId, const std::function<void(Request&)>& edit) {
  api.Edit(playerId, UnixNow(), edit);
}

void Battles::At(int64_t unixTime, const std::function<void()>& work) {
  const rx::Guard restore([this, clock = std::exchange(unixNow, [unixTime] { return unixTime; })] { unixNow = clock; });
  work();
}

bool Battles::HasPlayer(uint64_t playerId) {
  bool isThere = false;
  Edit(0, [&](Request& request) { isThere = request.World().database.FindPlayer(playerId) != nullptr; });
  return isThere;
}

void Battles::Settle(uint64_t playerId, const std::function<void(Request&)>& edit) {
  engine::RunContained([&] {
    Edit(playerId, [&](Request& request) {
      if (request.World().database.FindPlayer(playerId)) edit(request);
    });
  });
}

FightingDeck Battles::DeckOf(uint64_t playerId, int16_t deckId, const pmaster::Stage& stage) {
  FightingDeck deck;
  Edit(playerId, [&](Request& request) {
    const auto& player = request.DataOf(playerId);
    deck = PlayerDeck(player, deckId, BonusesOf(request, player, stage));
  });
  return deck;
}

Raid* Battles::FindRaid(Request& request, uint32_t raidId) {
  const uint32_t stageId = StageOfRaid(request, raidId);
  if (stageId == 0) return nullptr;
  const auto known = raids.find(raidId);
  return known != raids.end() ? &known->second : &raids.emplace(raidId, Raid(request, raidId, stageId)).first->second;
}

void Battles::EndEscapedRaids() {
  if (raidsCheckedAt == unixNow()) return;
  if (std::exchange(raidsCheckedAt, unixNow()) == 0)
    Edit(0, [this](Request& request) {
      for (auto& raid : UnsettledRaids(request)) raids.emplace(raid.id, std::move(raid));
    });
  for (auto& [id, raid] : raids) {
    if (raid.isSettled) continue;
    bool isOver = false;
    Edit(0, [&](Request& request) { isOver = StageOfRaid(request, id) == 0 || HasRaidPassed(request, id); });
    if (isOver) EndRaid(*this, raid, {});
  }
}

messages::RaidStatsResponse Battles::RaidStats(uint64_t playerId, uint32_t raidId) {
  messages::RaidStatsResponse stats;
  Edit(playerId, [&](Request& request) {
    if (const Raid* const standing = FindRaid(request, raidId)) stats = standing->Stats(playerId);
  });
  return stats;
}

void Battles::FollowOrders(Battle& battle, Lineup& lineup) {
  auto& fight = *battle.fight;
  while (!orders.script.empty() && orders.script.begin()->first <= fight.elapsed) {
    auto [code, content] = std::move(orders.script.extract(orders.script.begin()).mapped());
    battle.Tell(code, std::move(content));
  }
  if (std::exchange(orders.addsGuest, false)) lineup.JoinCopyOf(fight.FindActor(*battle.followers.begin())->playerId);
  const bool playersAttack =
      std::ranges::any_of(fight.decks, [&](const auto& deck) { return deck.actorNr != 0 && battle.Attacks(deck); });
  const bool playersAreAllies = playersAttack == (battle.attackers == 0);
  if (std::exchange(orders.loses, false)) fight.KnockOut(playersAreAllies);
  if (fight.IsDefeated(true) || fight.IsDefeated(false)) return;
  if (std::exchange(orders.winsWave, false) || orders.winsEveryWave) fight.KnockOut(!playersAreAllies);
}

bool Battles::TakePotion(uint64_t playerId, uint32_t itemId) {
  try {
    Edit(playerId, [itemId](Request& request) { TakeItem(request, itemId, 1); });
    return true;
  } catch (const Refusal&) {
    return false;
  }
}

}  // namespace world
