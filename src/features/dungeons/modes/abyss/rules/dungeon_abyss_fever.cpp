/*
 * Works out how many seconds of fever the player has left in the abyss, and describes the
 * extension that adds more. The time comes from the server's record if that belongs to the current
 * game day, and otherwise from a constant with the boost applied. One boost source serves both the
 * day's time and the minutes of an extension.
 */
#include "features/dungeons/modes/abyss/rules/dungeon_abyss_fever.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "engine/text/format.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_boost.h"
#include "master/master_util.h"
#include "master/queries/boosts.h"
#include "net/api/battle_api.h"
#include "proto/enum_battle.pb.h"
#include "puser/contents.pb.h"

namespace dungeons {

namespace {

constexpr auto kBoostSource = proto::BoostSourceMain::AbyssDungeonBonusTime;

int32_t Constant(std::string_view key) { return master::MasterUtil::GetConstantValue<int32_t>(key); }

// The value must not be negative, as it is cast to an unsigned number for the boost.
int32_t Boosted(int32_t value) {
  return static_cast<int32_t>(
      master::BoostMaster::GetBoostValue(app::StoredContext::Instance(), kBoostSource, static_cast<uint32_t>(value)));
}

}  // namespace

int32_t DungeonAbyssFever::RemainTimeSeconds() {
  const auto record = app::StoredContext::Instance().Get<puser::AbyssFever>();
  // A player without a record goes through the same rule with a default one, so the rule needs no
  // case for null.
  return RemainTimeSeconds(record ? *record : puser::AbyssFever::default_instance(),
                           Boosted(Constant("abyss_fever_default_time")), app::AppDateTime::Now());
}

int32_t DungeonAbyssFever::RemainTimeSeconds(const puser::AbyssFever& record, int32_t wholeDay, engine::DateTime now) {
  const auto isToday = [now](const std::string& date) {
    const auto time = app::AppDateTime::TryParseDateTime(date);
    // A text that can't be parsed counts as not today.
    return time && app::IsSameAppdate(*time, now);
  };
  // The remaining time holds only for the day on which it was used or charged. With a whole day of
  // 1800 and 600 remaining, a record used yesterday and charged today gives 600; if both dates are
  // from yesterday, it gives 1800 again.
  if (record.used_at() == "0" || (!isToday(record.used_at()) && !isToday(record.charged_at()))) return wholeDay;
  return static_cast<int32_t>(record.remain_time());
}

std::string DungeonAbyssFever::RemainTimeText() {
  // Two digits for each part: 3661 seconds become 01：01：01.
  return engine::Format("{0:hh'：'mm'：'ss}", engine::TimeSpan::FromSeconds(RemainTimeSeconds()));
}

bool DungeonAbyssFever::IsBoost() { return DungeonBoostContent(kBoostSource).IsBoost(); }

DungeonAbyssFeverExtension::DungeonAbyssFeverExtension()
    : DungeonFeverExtension({.seconds = Constant("abyss_fever_charge_time"),
                             .maxCount = Constant("abyss_fever_charge_limit"),
                             .baseCost = Constant("abyss_fever_charge_cost"),
                             .advertisement = proto::AdvertisingType::DungeonAbyss}) {}

// Applies the boost to the base's result, so an extension grows by the same rule as the day's
// time.
int32_t DungeonAbyssFeverExtension::ExtensionAddMinutes() const {
  return Boosted(DungeonFeverExtension::ExtensionAddMinutes());
}

engine::Task<> DungeonAbyssFeverExtension::ExtensionFever(bool isForAd) {
  co_await net::DungeonAbyssApi::ExtensionFever(isForAd);
}

}  // namespace dungeons
