// Keeps the party service informed of what the players' records say: names, guilds, strength, and whom they block.

#pragma once

#include <cstdint>
#include <map>

#include "proto/player.pb.h"

namespace world {

class Api;
class Database;
class PartyServices;

class PartyStandings {
 public:
  PartyStandings(Api& api, Database& database, PartyServices& parties)
      : api(api), database(database), parties(parties) {}

  // Calculates how strong the players are who are online: at once, and then once a second. `milliseconds` is the clock
  // of the world's steps.
  void MeasureStrength(int64_t milliseconds, int64_t unixNow);
  // Sends the standing of all players if one has changed.
  void Update();
  // Call it if a player may be edited without the database's knowledge.
  void Refresh() { changesSent = 0; }

 private:
  Api& api;
  Database& database;
  PartyServices& parties;
  std::map<uint64_t, proto::PlayerSummary> strengths;  // of players who are or were online
  int64_t nextMeasurement = 0;
  uint64_t changesSent = 0;  // the database's count of changes
};

}  // namespace world
