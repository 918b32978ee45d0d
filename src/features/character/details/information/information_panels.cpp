#include "features/character/details/information/information_panels.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "features/character/details/rules/player_progress.h"
#include "features/dungeons/arena/requests/dungeon_arena_model.h"
#include "features/dungeons/arena/rules/dungeon_arena_rank_model.h"
#include "proto/guild.pb.h"

namespace character {

void JobListNodeView::Show(const PlayerJob& job) {
  constexpr float kNotLearned = 0.3f;
  icon->SetSprite(assets::ResourceContext::Instance().JobIcon(job.JobId()));
  icon->SetTint({1, 1, 1, job.HasLearned() ? 1 : kNotLearned});
  levelText->SetText(job.HasLearned() ? app::Term("Level", job.Level()).ToString() : "-");
  selected->SetActive(job.IsCurrentJob());
}

void JobListView::SetJobs(const std::vector<PlayerJob>& all) {
  jobs->ForEach(all, [](JobListNodeView& node, const PlayerJob& job) { node.Show(job); });
  badgeObject->SetActive(
      std::ranges::any_of(all, [](const PlayerJob& job) { return !job.HasLearned() && job.CanLearn(); }));
}

void GuildView::SetState(bool isOpened, bool isJoined) {
  joinedRoot->SetActive(isJoined);
  notJoinedRoot->SetActive(!isJoined && isOpened);
  notOpenedRoot->SetActive(!isJoined && !isOpened);
}

void GuildView::SetGuildDetail(const proto::GuildDetail& detail) {
  const auto& guild = detail.guild();
  guildSymbolIconView->Load({guild.symbol(), guild.symbol_frame(), guild.symbol_frame_color()});
  nameText->SetText(guild.name());
  levelText->SetText(app::Term("Level", detail.lv()));
  memberText->SetText(engine::Format("{0:#,0}/{1:#,0}", detail.members_size(), detail.max_member_count()));
  experienceSlider->SetValue(PlayerProgress::GuildLevel(detail.lv(), guild.exp()));
}

void GuildView::SetRanking(uint32_t rank) { rankingText->SetText(rank == 0 ? "-" : app::ToCommaString(rank)); }

void ArenaRankView::SetArena(const app::StoredContext& stored) {
  const auto arena = stored.Get<puser::Arena>();
  arenaRankIconView->SetRank(arena ? dungeons::DungeonArenaRankModel::GetRankByPoint(arena->total_point()) : 0);
  const auto check = dungeons::DungeonArenaModel().BattleStartCheck();
  badgeObject->SetActive(check && !dungeons::IsImpossible(check->GetStartCheckResult()));
}

void ArenaRankView::SetRanking(uint32_t place) {
  arenaRankingText->SetText(place == 0 ? "-" : app::ToCommaString(place));
}

}  // namespace character
