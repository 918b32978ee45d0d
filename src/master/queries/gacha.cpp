/*
 * Reads single gacha rows: fetches their texts, words their end date for players and tests their
 * period and flags. It keeps no state, and only IsInSession depends on the current time.
 */
#include "master/queries/gacha.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "master/master_util.h"
#include "pmaster/gacha.pb.h"

namespace master {

using app::AppDateTime;
using pmaster::Gacha;

const std::string& GetTitle(const Gacha& gacha) { return MasterUtil::GetText(gacha.text_title()); }
const std::string& GetDescription(const Gacha& gacha) { return MasterUtil::GetText(gacha.text_description()); }
const std::string& GetIntroduce(const Gacha& gacha) { return MasterUtil::GetText(gacha.text_introduce()); }
const std::string& GetNotice(const Gacha& gacha) { return MasterUtil::GetText(gacha.text_notice()); }

// An indefinite end has a text of its own and must be caught before the date is formatted. For
// other dates the localized term is itself the format string.
std::string GetEndPeriod(const Gacha& gacha) {
  const auto end = AppDateTime::ParseDateTime(gacha.end_date());
  if (AppDateTime::IsIndefinite(end)) return app::Term("Gacha/PeriodIndefinite");
  return end.ToString(app::Term("Gacha/PeriodEndFormat").ToString());
}

bool IsInSession(const Gacha& gacha) {
  return AppDateTime::IsInRange(AppDateTime::Now(), gacha.start_date(), gacha.end_date());
}
// One of the three flags is enough.
bool IsIncludeFreeLot(const Gacha& gacha) { return gacha.daily_free() || gacha.single_free() || gacha.lump_free(); }
bool IsAdvertisement(const Gacha& gacha) { return gacha.advertising_id() != 0; }

}  // namespace master
