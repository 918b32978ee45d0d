// The world's master data: parsed for the handlers, and encoded for the clients.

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

  // Reads the rows again when a game day begins, since a new round of events changes their dates. Returns whether they
  // have changed, which is rare.
  bool Renew(int64_t unixNow);

 private:
  const GameWorld::Settings settings;
  int64_t gameDay;
  std::string encoded;  // the latest data
  // All data read so far, since battles, raids and wars may still hold rows of it.
  std::vector<std::shared_ptr<const master::MasterData>> loads;
};

}  // namespace world
