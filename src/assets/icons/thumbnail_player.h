// What stands for a player in lists: the picture of their favourite equipment, and their job.

#pragma once

#include <cstdint>

#include "assets/loaders/asset_path.h"
#include "engine/values/color.h"
#include "master/queries/jobs.h"

namespace assets {

struct ThumbnailPlayerData {
  AssetPath assetPath;
  engine::Color bgColor = engine::kBlack;
  uint32_t jobId = 0, jobLv = 0;
  bool isBeginner = false;
  bool isThumbnailOnly = false;  // without the job

  static ThumbnailPlayerData Create(uint32_t equipmentId, uint32_t jobId, uint32_t jobLv, bool isBeginner,
                                    bool isThumbnailOnly);
  // Of a proto::PlayerSummary or a proto::ChatUser.
  template <class Player>
  static ThumbnailPlayerData From(const Player& player, bool isThumbnailOnly = false) {
    return Create(player.favorite_equipment(), player.job_id(), player.job_level(),
                  master::IsBeginner(player.max_job_level()), isThumbnailOnly);
  }
  // For a player who isn't known.
  static ThumbnailPlayerData Silhouette();
};

}  // namespace assets
