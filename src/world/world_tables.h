// The world's master data, as handlers read it and as clients load it.

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "loopback/http_host.h"
#include "master/master_data.h"
#include "world/game_world.h"

namespace world {

class WorldTables {
 public:
  WorldTables(GameWorld::Settings settings, int64_t unixNow);

  const std::shared_ptr<const master::MasterData>& Latest() const { return loads.back(); }
  uint32_t Version() const;
  loopback::HttpAnswer Answer(int64_t unixNow) const;

  // Reads the rows again when a game day begins; whether there are others. Most days leave them as they are. A change
  // of round gives them new dates, and clients load them when they are next at home.
  bool Renew(int64_t unixNow);

 private:
  const GameWorld::Settings settings;
  int64_t gameDay;
  std::string encoded;  // the latest
  // Battles, raids and wars may hold rows of the earlier ones.
  std::vector<std::shared_ptr<const master::MasterData>> loads;
};

}  // namespace world
