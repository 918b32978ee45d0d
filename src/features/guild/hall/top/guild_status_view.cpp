#include "features/guild/hall/top/guild_status_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/character/details/rules/player_progress.h"
#include "master/queries/guilds.h"
#include "pmaster/guild.pb.h"
#include "proto/guild.pb.h"

namespace guild {
namespace {

// Where the guild's level ends; the last one has begun there.
uint32_t GoalOf(uint32_t level) {
  const auto row = master::GuildLvMaster::FindByLv(level);
  if (row && row->exp() != 0) return row->exp();
  const auto previous = master::GuildLvMaster::FindByLv(level - 1);
  return previous ? previous->exp() : 0;
}

}  // namespace

void GuildStatusView::SetDetail(const proto::GuildDetail& detail) {
  const pmisc::Guild& guild = detail.guild();
  guildName->SetText(guild.name());
  guildSymbolIcon->Load({guild.symbol(), guild.symbol_frame(), guild.symbol_frame_color()});
  guildLv->SetText(app::Term("Guild/Level", detail.lv()));
  experience->SetText(app::ToCommaString(static_cast<int64_t>(guild.exp())) + " / " +
                      app::ToCommaString(GoalOf(detail.lv())));
  sliderExperience->SetValue(character::PlayerProgress::GuildLevel(detail.lv(), guild.exp()));
  guildRankingRank->SetText(detail.ranking_rank() == 0 ? "-" : app::ToCommaString(detail.ranking_rank()));
}

}  // namespace guild
