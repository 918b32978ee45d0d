/*
 * Shows the contest's announcements one at a time. Each UpdateTimer call moves the announcements
 * that are due into a queue, and PlayAll opens a view for each and waits until it is closed. While
 * isPlaying is set, further calls only add to the queue and don't start a second loop.
 */
#include "features/guild/gve/top/gve_top_direction.h"

#include "app/text/localized_format_string.h"
#include "features/guild/gve/rules/gve_guild_info.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "master/queries/boosts.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "ui/dialogs/open_closable.h"

namespace guild {

using enum GvEAnnouncement;

void GvEAnnouncementView::Setup(GvEAnnouncement announcement, int round) {
  resultVictory->SetActive(announcement == ResultVictory);
  resultLose->SetActive(announcement == ResultLose);
  assultOrderAlly->SetActive(announcement == AssultOrderAlly);
  assultOrderEnemy->SetActive(announcement == AssultOrderEnemy);

  resultOf->SetActive(announcement == ResultVictory || announcement == ResultLose);
  const auto own = GvEGuildInfo::GetSelf();
  guildIcon->Load({own.symbol, own.symbolFrame, own.symbolFrameColor});
  day->SetText(app::Term("GvE/Round", round));
  // op_value is a fraction: 0.125 is shown as 12.5 and 0.2 as 20.
  if (const auto order = master::BoostMaster::FindBySourceMain(proto::BoostSourceMain::GveAssultBust))
    textDescription->SetText(app::Term("GvE/AssaultOrderEffect", engine::ToString(order->op_value() * 100, "0.#")));
}

void GvETopDirection::UpdateTimer(const GvESchedule& schedule) {
  for (const auto announcement : TakeGvEAnnouncements(schedule)) queue.push_back(announcement);
  // A result belongs to the round before today's, so on the third day the view names round 2.
  if (!isPlaying && !queue.empty()) Run(PlayAll(schedule.GetRound() - 1));
}

engine::Task<> GvETopDirection::PlayAll(int lastRound) {
  isPlaying = true;
  while (!queue.empty()) {
    // Copied and removed before the wait; announcements queued meanwhile are found by the loop's
    // next check.
    const auto announcement = queue.front();
    queue.pop_front();
    co_await ui::ShowClosable<GvEAnnouncementView>(
        [announcement, lastRound](auto& view) { view.Setup(announcement, lastRound); });
  }
  isPlaying = false;
}

}  // namespace guild
