#include "world/referee/battles.h"

#include <limits>

#include "engine/loop/callback_list.h"
#include "engine/rx/disposable.h"
#include "master/look_up.h"
#include "pmaster/stage.pb.h"
#include "realtime/server/realtime_server.h"
#include "world/api.h"
#include "world/belongings.h"
#include "world/database.h"
#include "world/referee/background_referee.h"
#include "world/referee/referee.h"
#include "world/referee/roster.h"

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

void Battles::Settle(uint64_t playerId, const std::function<void(Request&)>& edit) {
  engine::RunContained([&] {
    Edit(playerId, [&](Request& request) {
      if (request.World().database.FindPlayer(playerId)) edit(request);
    });
  });
}

FightingDeck Battles::DeckOf(uint64_t playerId, int16_t deckId) {
  FightingDeck deck;
  Edit(playerId,
       [&](Request& request) { deck = PlayerDeck(request.Data(), deckId, CastleOf(request, request.Data())); });
  return deck;
}

Raid* Battles::FindRaid(Request& request, uint32_t raidId) {
  const uint32_t stageId = StageOfRaid(request, raidId);
  if (stageId == 0) return nullptr;
  const auto known = raids.find(raidId);
  return known != raids.end() ? &known->second : &raids.emplace(raidId, Raid(request, raidId, stageId)).first->second;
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
