/*
 * Decides which announcements are due and records each one in the save data at once, so a second
 * call with the same schedule doesn't return it again. Each kind has its own key, apart from
 * victory and defeat, which share one. The result of the previous round is checked at any status,
 * the assault orders only during a battle in which the guild has a round.
 */
#include "features/guild/gve/rules/gve_announcements.h"

#include "app/save_data/save_data.h"
#include "engine/text/format.h"
#include "features/guild/gve/rules/gve_guild_info.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "pmaster/gvg.pb.h"
#include "proto/gvg.pb.h"

namespace guild {
namespace {

using Cache = GvETopDirectionShowCache;
using app::SaveDataKey;

// Contest 7, round 2 and stamp 0 give "7,2,0".
std::string SavedText(uint32_t gveId, uint32_t round, const std::string& stamp) {
  return engine::Format("{0},{1},{2}", gveId, round, stamp);
}

}  // namespace

bool Cache::IsEnableShow(uint32_t gveId, uint32_t round, const std::string& stamp) const {
  // Only the latest text of each key is stored, so any difference makes an announcement due, not
  // just a later round.
  return app::SaveData::Instance().GetData(key) != SavedText(gveId, round, stamp);
}

void Cache::UpdateCache(uint32_t gveId, uint32_t round, const std::string& stamp) const {
  app::SaveData::Instance().SetData(key, SavedText(gveId, round, stamp));
}

std::vector<GvEAnnouncement> TakeGvEAnnouncements(const GvESchedule& schedule) {
  if (!schedule.GetMaster()) return {};
  const uint32_t gveId = schedule.GetMaster()->id();
  std::vector<GvEAnnouncement> due;
  const auto take = [&](GvEAnnouncement announcement, SaveDataKey key, uint32_t round, const std::string& stamp) {
    const Cache cache{key};
    if (!cache.IsEnableShow(gveId, round, stamp)) return;
    // Saved before the caller shows anything, so an announcement that is taken but not displayed
    // doesn't come back.
    cache.UpdateCache(gveId, round, stamp);
    due.push_back(announcement);
  };

  // During round 3 this looks up round 2, which is announced only once its result is set.
  const auto* const last = schedule.GetGvERound(schedule.GetRound() - 1);
  if (last && last->is_result() != 0) {
    // A winner id of 0 counts as a loss, even if the own id is 0 as well because no guild is
    // stored.
    const bool isWon = last->winner_guild_id() != 0 && last->winner_guild_id() == GvEGuildInfo::GetSelf().guildId;
    take(isWon ? GvEAnnouncement::ResultVictory : GvEAnnouncement::ResultLose, SaveDataKey::GvEShowResult,
         last->round(), "0");
  }

  const auto& response = *schedule.GetGvETopResponse();
  if (schedule.Status() != GvEStatus::Battle || !response.has_gve_round()) return due;
  const auto& round = response.gve_round();
  const auto own = GvEGuildInfo::GetSelf(response);
  const auto rival = GvEGuildInfo::GetRival(&round, response.rival_guild());
  // The expiry serves as the stamp, so another order in the same round with a different expiry is
  // announced again.
  if (own.isAssultOrder)
    take(GvEAnnouncement::AssultOrderAlly, SaveDataKey::GvEShowAssultOrderAlly, round.round(), own.assultOrderExpirdAt);
  if (rival.isAssultOrder)
    take(GvEAnnouncement::AssultOrderEnemy, SaveDataKey::GvEShowAssultOrderEnemy, round.round(),
         rival.assultOrderExpirdAt);
  return due;
}

}  // namespace guild
