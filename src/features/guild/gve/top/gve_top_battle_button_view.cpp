/*
 * Refreshes the battle button and the notes around it from the contest's schedule. Each call picks
 * the note for the guild's entry state, enables or disables the button and, where there is one,
 * shows the time still to wait for. It uses the stored round, so the schedule must be updated
 * before the call.
 */
#include "features/guild/gve/top/gve_top_battle_button_view.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "features/guild/gve/rules/gve_entry.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "master/master_util.h"

namespace guild {

void GvETopBattleButtonView::UpdateTimer(const GvESchedule& schedule) {
  const GvEEntry entry = GvEEntryOf(schedule);
  entryInfo->SetActive(entry == GvEEntry::Open);
  entryedInfo->SetActive(entry == GvEEntry::Entered);
  nonEntryInfo->SetActive(entry == GvEEntry::NotEntered);
  endInfo->SetActive(entry == GvEEntry::Ended);
  entryCondition->SetText(
      app::Term("GvE/EntryCondition", master::MasterUtil::GetConstantValue<uint32_t>("gve_entry_point", 1)));

  const bool canFight = CanFightInGvE(schedule);
  buttonBattle->SetInteractable(canFight);
  // At most one of the two times is shown: the next round only while the button is disabled, the
  // next party window only while it is enabled.
  const auto opensAt = canFight || entry == GvEEntry::NotEntered ? std::nullopt : schedule.NextRoundStart();
  roundInfo->SetActive(opensAt.has_value());
  if (opensAt) textRoundStart->SetText(app::Term("GvE/NextRound", opensAt->ToString("MM/dd HH:mm")));
  const auto window = canFight ? schedule.GetNearOpenMultiPlayableDate() : std::nullopt;
  multiPeriodInfo->SetActive(window.has_value());
  if (window)
    textTimeToOpen->SetText((window->startTime - app::AppDateTime::Now().TimeOfDay()).ToString("hh\\:mm\\:ss"));
}

}  // namespace guild
