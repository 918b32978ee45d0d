#include "features/guild/hall/top/guild_status_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/character/details/rules/player_progress.h"
#include "master/queries/guilds.h"
#include "pmaster/guild.pb.h"
#include "proto/guild.pb.h"

namespace guild {
namespace {

// The experience within the level, as the bar shows it. The last level has no end.
std::string ExperienceText(uint32_t level, uint64_t total) {
  const auto row = master::GuildLvMaster::FindByLv(level);
  const auto previous = master::GuildLvMaster::FindByLv(level - 1);
  if (!row || row->exp() == 0) return app::ToCommaString(static_cast<int64_t>(total));
  const uint64_t start = previous ? previous->exp() : 0;
  return app::ToCommaString(static_cast<int64_t>(total - std::min(start, total))) + " / " +
         app::ToCommaString(static_cast<int64_t>(row->exp() - start));
}

}  // namespace

void GuildStatusView::SetDetail(const proto::GuildDetail& detail) {
  const pmisc::Guild& guild = detail.guild();
  guildName->SetText(guild.name());
  guildSymbolIcon->Load({guild.symbol(), guild.symbol_frame(), guild.symbol_frame_color()});
  guildLv->SetText(app::Term("Guild/Level", detail.lv()));
  experience->SetText(ExperienceText(detail.lv(), guild.exp()));
  sliderExperience->SetValue(character::PlayerProgress::GuildLevel(detail.lv(), guild.exp()));
  guildRankingRank->SetText(detail.ranking_rank() == 0 ? "-" : app::ToCommaString(detail.ranking_rank()));
}

}  // namespace guild
