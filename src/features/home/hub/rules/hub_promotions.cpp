/*
 * Answers what the hub can advertise at a given moment, from the master data alone. The functions
 * keep no state and take the time as an argument, so calls with the same time agree with each
 * other. Banners and event groups are filtered by period and ranked by display priority, where the
 * lower number comes first.
 */
#include "features/home/hub/rules/hub_promotions.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "master/queries/events.h"
#include "master/queries/presentation.h"
#include "pmaster/advertising.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/event.pb.h"

namespace home {
namespace {

constexpr int kEventNoticeDays = 3;

// Values of Event.target_type. An event of contents may continue after its group has closed.
constexpr uint32_t kEventOfContents = 1, kEventOfArea = 2;

bool IsDungeonEventOn(const pmaster::Event& event, engine::DateTime now) {
  if (event.target_type() != kEventOfContents && event.target_type() != kEventOfArea) return false;
  // An event whose group is missing from the master data doesn't count.
  const auto group = master::Find<pmaster::EventGroup>(event.event_group_id());
  if (!group || !master::IsInPeriod(event, now)) return false;
  // The event's own period has been checked already. If the group closes on the 10th and the event
  // on the 12th, then on the 11th an event of contents is still on, but an event of an area is
  // not.
  return event.target_type() == kEventOfArea ? master::IsInPeriod(*group, now)
                                             : app::AppDateTime::IsAfter(now, group->open_date());
}

}  // namespace

master::List<pmaster::Banner> FindOpenBanners(engine::DateTime now) {
  master::List<pmaster::Banner> banners;
  for (const auto* const banner : master::BannerMaster::FindAll()) {
    if (master::IsInPeriod(*banner, now) && !common::ContentLock::IsLinkLocked(banner->target()))
      banners.push_back(banner);
  }
  // Banners of equal priority keep the order of the master data.
  std::ranges::stable_sort(banners, {}, &pmaster::Banner::display_priority);
  return banners;
}

bool IsInEvent(engine::DateTime now) {
  const auto isMarked = [now](const pmaster::Contents* row) {
    return row->event_badge_flag() != 0 && master::IsInPeriod(*row, now);
  };
  const auto isOn = [now](const pmaster::Event* event) { return IsDungeonEventOn(*event, now); };
  // One marked content or one running dungeon event is enough.
  return std::ranges::any_of(master::MasterRepository::Get<pmaster::Contents>(), isMarked) ||
         std::ranges::any_of(master::EventMaster::FindAll(), isOn);
}

bool IsEventSceneOpen(engine::DateTime now) {
  return std::ranges::any_of(master::EventMaster::FindAll(), [now](const pmaster::Event* event) {
    return master::IsDisplayedEventScene(*event) && master::IsInPeriod(*event, now);
  });
}

master::RowPtr<pmaster::EventGroup> FindAdvertisedEventGroup(engine::DateTime now) {
  const pmaster::EventGroup* first = nullptr;
  for (const auto* const group : master::MasterRepository::Get<pmaster::EventGroup>()) {
    if (group->portal_flag() != 1 || !master::IsInPeriod(*group, now)) continue;
    // The strict comparison keeps the earlier row on a tie: priorities 2, 1, 1 give the second
    // group.
    if (!first || group->display_priority() < first->display_priority()) first = group;
  }
  return first;
}

// Expects a group that is open now, since a time before the opening would also get the first text.
std::string GetEventNotice(const pmaster::EventGroup& group, engine::DateTime now) {
  const auto open = app::AppDateTime::ParseDateTime(group.open_date());
  const auto close = app::AppDateTime::ParseDateTime(group.close_date());
  // A text number of 0 means there is no text, and the next case is tried. The opening text wins
  // where both spans overlap: if an event runs from the 1st to the 5th, they reach to the 4th and
  // from the 2nd, so the 3rd gets the first text.
  if (group.home_text1() != 0 && now <= open.AddDays(kEventNoticeDays))
    return master::MasterUtil::GetText(group.home_text1());
  if (group.home_text2() != 0 && now >= close.AddDays(-kEventNoticeDays))
    return master::MasterUtil::GetText(group.home_text2());
  return app::Term("OpenClose", open.ToString("MM/dd"), close.ToString("MM/dd"));
}

}  // namespace home
