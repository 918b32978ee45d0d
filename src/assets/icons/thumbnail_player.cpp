/*
 * Builds a player's thumbnail on top of the silhouette, whose picture and background remain if the
 * master data doesn't know the equipment.
 */
#include "assets/icons/thumbnail_player.h"

#include "engine/log.h"
#include "engine/values/color_text.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"

namespace assets {

ThumbnailPlayerData ThumbnailPlayerData::Create(uint32_t equipmentId, uint32_t jobId, uint32_t jobLv, bool isBeginner,
                                                bool isThumbnailOnly) {
  if (equipmentId == 0) engine::LogError("favorite_equipment is not set.");
  constexpr uint32_t kOfBeginners = 1001010;
  // Equipment 0 is logged as an error, but still gets the picture of kOfBeginners.
  const auto equipment = master::Find<pmaster::Equipment>(equipmentId == 0 ? kOfBeginners : equipmentId);
  ThumbnailPlayerData data = Silhouette();
  if (equipment) {
    data.assetPath = AssetPath(std::to_string(equipment->icon_m()));
    data.bgColor = engine::ParseColor(equipment->bg_rgb()).value_or(engine::kBlack);
  }
  // These replace the silhouette's values even for unknown equipment; otherwise its
  // isThumbnailOnly would hide the job.
  data.jobId = jobId;
  data.jobLv = jobLv;
  data.isBeginner = isBeginner;
  data.isThumbnailOnly = isThumbnailOnly;
  return data;
}

ThumbnailPlayerData ThumbnailPlayerData::Silhouette() {
  constexpr uint32_t kKnight = 4;
  return {.assetPath = AssetPath("740001006"), .jobId = kKnight, .jobLv = 1, .isThumbnailOnly = true};
}

}  // namespace assets
