// A player's thumbnail in lists: the icons of their favourite equipment and their job.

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
  bool isThumbnailOnly = false;  // hides the job

  static ThumbnailPlayerData Create(uint32_t equipmentId, uint32_t jobId, uint32_t jobLv, bool isBeginner,
                                    bool isThumbnailOnly);
  // Creates the data from a proto::PlayerSummary or a proto::ChatUser.
  template <class Player>
  static ThumbnailPlayerData From(const Player& player, bool isThumbnailOnly = false) {
    return Create(player.favorite_equipment(), player.job_id(), player.job_level(),
                  master::IsBeginner(player.max_job_level()), isThumbnailOnly);
  }
  // The thumbnail for an unknown player.
  static ThumbnailPlayerData Silhouette();
};

}  // namespace assets
