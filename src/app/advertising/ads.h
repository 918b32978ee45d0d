// Reports the player's milestones to the advertising partner, each once for an installation.

#pragma once

#include "app/build_information/build_information.h"

namespace app {

class Ads {
 public:
  explicit Ads(const AdsConfig& config = BuildInformation::Instance().ads) : config(config) {}

  void Start();  // called when the client starts
  // Only the first player of an installation is tracked.
  void SavePlayerIdIfNeeded(uint64_t playerId);

  void TrackTutorialEvent();
  void TrackSalesEvent(double price, const std::string& currency);
  void TrackPowerEventIfNeeded(uint32_t currentPower);
  void TrackEquipmentEnhancementIfNeeded(uint32_t maxEquipmentEnhancement);
  // Reports cleared story chapters of every player; `chapterId` is the chapter that the stage belongs to.
  void TrackClearStoryIfNeeded(uint32_t stageId, uint32_t chapterId);

 private:
  const AdsConfig& config;
};

}  // namespace app
