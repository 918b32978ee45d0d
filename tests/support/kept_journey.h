// A visit to a game whose files are kept: the client and the world start anew with what the last visit has left.

#pragma once

#include "app/save_data/save_data.h"
#include "net/web_config.h"
#include "support/journey.h"

namespace support {

struct KeptJourney : Journey {
  explicit KeptJourney(const std::filesystem::path& kept, const world::GameWorld::Settings& settings = {})
      : Journey(SavedIn(kept / "world", settings)) {
    std::filesystem::create_directories(kept / "client");
    engine::AppFolders().persistent = kept / "client";
    net::ProtoHttpConfig::ChangeWorld({1, world.Address(), "65a00000"});  // the process still knows the last one
  }
  ~KeptJourney() { app::SaveData::Instance().SaveSync(); }

 private:
  static world::GameWorld::Settings SavedIn(const std::filesystem::path& folder, world::GameWorld::Settings settings) {
    settings.saves = folder;
    return settings;
  }
};

}  // namespace support
