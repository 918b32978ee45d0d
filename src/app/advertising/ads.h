// Tells the advertising partner which milestones a player reaches, each once on this installation.

#pragma once

#include "app/build_information/build_information.h"

namespace app {

class Ads {
 public:
  explicit Ads(const AdsConfig& config = BuildInformation::Instance().ads) : config(config) {}

  void Start();  // when the client starts
  // Milestones count for the first player of the installation.
  void SavePlayerIdIfNeeded(uint64_t playerId);

  void TrackTutorialEvent();
  void TrackSalesEvent(double price, const std::string& currency);
  void TrackPowerEventIfNeeded(uint32_t currentPower);
  void TrackEquipmentEnhancementIfNeeded(uint32_t maxEquipmentEnhancement);
  // Any player's; `chapterId` is the story chapter of the stage.
  void TrackClearStoryIfNeeded(uint32_t stageId, uint32_t chapterId);

 private:
  const AdsConfig& config;
};

}  // namespace app
