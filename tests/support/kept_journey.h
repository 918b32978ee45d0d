// Starts the client and the world with the files that the last visit has left in a folder.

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
    net::ProtoHttpConfig::ChangeWorld({1, world.Address(), "65a00000"});  // replaces the last visit's address
  }
  ~KeptJourney() { app::SaveData::Instance().SaveSync(); }

 private:
  static world::GameWorld::Settings SavedIn(const std::filesystem::path& folder, world::GameWorld::Settings settings) {
    settings.saves = folder;
    return settings;
  }
};

}  // namespace support
