/*
 * Fills the area below the shared guild missions: the number of unaccepted missions, the time
 * until the week changes, and the top members. SetModel sets all three, while a repeating timer
 * refreshes only the time. The ranking first shows empty places and gets its names and icons once
 * the player summaries have arrived.
 */
#include "features/goals/missions/screen/guild_shared_bottom_view.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/text/localized_format_string.h"
#include "engine/rx/time.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "master/summaries/player_summaries.h"

namespace goals {

using app::Term;

void GuildSharedPlayerView::Created() {
  RunOn(thumbnail->ObserveOnTapButton(), [this] { return social::PlayerProfileDialogLauncher::Launch(playerId); });
}

void GuildSharedPlayerView::Set(const proto::PlayerSummary* player, int rank, uint32_t clearCount) {
  const std::string nobody = Term("Mission/Nobody");
  // The id 0 goes together with the disabled button, so an empty place opens no profile.
  playerId = player ? player->player_id() : 0;
  thumbnail->LoadPlayer(player ? assets::ThumbnailPlayerData::From(*player) : assets::ThumbnailPlayerData(), !player);
  thumbnail->EnableButton(player != nullptr);
  playerNameText->SetText(player ? Term("Mission/RankedMember", rank, player->nickname()) : nobody);
  clearCountText->SetText(clearCount != 0 ? Term("Mission/ClearCount", clearCount) : nobody);
}

void GuildSharedBottomView::Created() {
  subscriptions << rx::Interval(1).Subscribe([this](auto) { UpdateTimer(); });
}

void GuildSharedBottomView::SetModel(const GuildMissions& guild) {
  const auto free =
      std::ranges::count(guild.List(MissionType::GuildShared), MissionStatus::Init, &MissionData::GetStatus);
  unacceptedCountText->SetText(Term("Mission/UnacceptedCount", static_cast<int>(free)));
  UpdateTimer();
  // Replacing the old task disposes of it, so a late answer can't overwrite a newer ranking.
  loading = ShowRanking(guild.Ranking()).Owned();
}

void GuildSharedBottomView::UpdateTimer() {
  const auto now = app::AppDateTime::Now();
  // The week begins on Monday at ChangeHour, so the next one starts seven days after the latest
  // such moment.
  const auto left = app::GetLastDayOfWeek(now, engine::DayOfWeek::Monday, app::ChangeHour).AddDays(7) - now;
  remainText->SetText(Term("Mission/WeekRemaining", left.Days(), left.Hours(), left.Minutes()));
}

engine::Task<> GuildSharedBottomView::ShowRanking(std::vector<GuildMissions::Rank> ranking) {
  std::vector<uint64_t> ids;
  for (size_t i = 0; i < players.size(); ++i) {
    players[i]->Set(nullptr, 0, 0);
    // ids gets at most one entry for each place, which keeps the index valid for both players and
    // ranking in the last loop.
    if (i < ranking.size()) ids.push_back(ranking[i].playerId);
  }
  if (ids.empty()) co_return;
  const auto summaries = co_await master::DatabasePlayerSummary::GetAsync(ids);
  if (IsDestroyed()) co_return;
  for (size_t i = 0; i < ids.size(); ++i) {
    players[i]->Set(summaries[i]->player.get(), static_cast<int>(i + 1), ranking[i].count);
  }
}

}  // namespace goals
