/*
 * Shows a hired mercenary in its place and counts down the time left. SetExist stores the end of
 * the hire, and a tick each second compares it with the clock. When the time is up, the place
 * turns itself into an empty one, without waiting for new data from the scene.
 */
#include "features/social/mercenaries/hire_member_list_node.h"

#include "app/clock/app_date_time.h"
#include "features/common/header/rules/badge_polling.h"
#include "master/queries/jobs.h"
#include "proto/battle_player.pb.h"
#include "ui/texts/time_utils.h"

namespace social {

void HireMemberListNode::Created() {
  subscriptions << common::BadgePolling::Instance().ObserveEverySecond().Subscribe(
      [this](engine::DateTime now) { UpdateRemainingTime(now); });
}

void HireMemberListNode::SetExist(const DispatchCorpsHireResult& hire) {
  existRoot->SetActive(true);
  inexistRoot->SetActive(false);
  const auto deck = hire.player.MainDeck();
  for (size_t line = 0; line < deckFrontIcons.size(); ++line)
    deckFrontIcons[line]->SetEquipment(*deck.GetLine(static_cast<int>(line)).Front());
  // Job and deck come from the record of the hire, whereas name and beginner mark come from the
  // player's summary.
  const proto::PlayerSummary& recorded = hire.player.player->player_summary();
  playerName->SetText(hire.player.summary->player->nickname());
  beginnerIcon->SetActive(master::IsBeginner(hire.player.summary->player->max_job_level()));
  jobIcon->Setup(recorded.job_id(), recorded.job_level());
  combatPower->SetValue(hire.player.power);
  expiredAt = hire.expiredAt;
  // Fills in the time at once instead of leaving the old text until the next tick.
  UpdateRemainingTime(app::AppDateTime::Now());
}

void HireMemberListNode::SetInexist() {
  existRoot->SetActive(false);
  inexistRoot->SetActive(true);
  // Without an end time the ticks have no effect, so they cannot write to an empty place.
  expiredAt.reset();
}

void HireMemberListNode::UpdateRemainingTime(engine::DateTime now) {
  if (!expiredAt) return;
  // The cast drops fractions, so 1.9 seconds show as 1, and 0.9 already counts as over.
  const auto seconds = static_cast<int64_t>((*expiredAt - now).TotalSeconds());
  // Comes before the cast to unsigned, which would turn a negative rest into a huge number.
  if (seconds <= 0) return SetInexist();
  remainingTime->SetText(ui::TimeUtils::RemainingTimeToText(static_cast<uint32_t>(seconds)));
}

}  // namespace social
