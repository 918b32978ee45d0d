/*
 * Works out the seconds of abyss fever left today, from the stored record or from the day's
 * boosted allowance. The overload without arguments gathers the record, the allowance and the
 * current time, and the other one decides between them.
 */
#include "features/dungeons/modes/rules/dungeon_abyss_fever.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "engine/text/format.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_boost.h"
#include "master/master_util.h"
#include "master/queries/boosts.h"
#include "proto/enum_battle.pb.h"
#include "puser/contents.pb.h"

namespace dungeons {

namespace {

constexpr auto kBoostSource = proto::BoostSourceMain::AbyssDungeonBonusTime;

}  // namespace

int32_t DungeonAbyssFever::RemainTimeSeconds() {
  const auto record = app::StoredContext::Instance().Get<puser::AbyssFever>();
  return RemainTimeSeconds(record ? *record : puser::AbyssFever::default_instance(),
                           WithBoost(master::MasterUtil::GetConstantValue<int32_t>("abyss_fever_default_time")),
                           app::AppDateTime::Now());
}

int32_t DungeonAbyssFever::RemainTimeSeconds(const puser::AbyssFever& record, int32_t wholeDay, engine::DateTime now) {
  // A use or a charge today makes the recorded time current; otherwise it is left over from an
  // earlier day. With a wholeDay of 600 and 45 seconds recorded, a use today gives 45, but if both
  // times are from yesterday the result is 600. A used_at of "0" gives the whole day even after a
  // charge today.
  const bool isTouched = app::IsSameAppdate(record.used_at(), now) || app::IsSameAppdate(record.charged_at(), now);
  return isTouched && record.used_at() != "0" ? static_cast<int32_t>(record.remain_time()) : wholeDay;
}

std::string DungeonAbyssFever::RemainTimeText() {
  // For example, 3725 seconds read as 01：02：05.
  return engine::Format("{0:hh'：'mm'：'ss}", engine::TimeSpan::FromSeconds(RemainTimeSeconds()));
}

bool DungeonAbyssFever::IsBoost() { return DungeonBoostContent(kBoostSource).IsBoost(); }

int32_t DungeonAbyssFever::WithBoost(int32_t time) {
  // The time must not be negative, as the cast to unsigned would turn it into a huge one.
  return static_cast<int32_t>(
      master::BoostMaster::GetBoostValue(app::StoredContext::Instance(), kBoostSource, static_cast<uint32_t>(time)));
}

}  // namespace dungeons
