#include "features/guild/hall/top/guild_detail_view.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "engine/text/blank.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"

namespace guild {
namespace {

std::string LeaderOf(const proto::GuildDetail& detail) {
  const auto leader = std::ranges::find_if(detail.members(), [](const proto::GuildMember& member) {
    return member.player_summary().guild_member_type() == proto::GuildMemberRole::Master;
  });
  return leader == detail.members().end() ? "-" : leader->player_summary().nickname();
}

pmisc::GuildBoard TopBoardOf(const proto::GuildDetail& detail) {
  const auto board = std::ranges::find_if(detail.guild_boards(), [](auto& each) { return each.is_guild_top() != 0; });
  return board == detail.guild_boards().end() ? pmisc::GuildBoard() : *board;
}

void ShowAmount(engine::Text& text, uint64_t amount) { text.SetText(app::ToCommaString(static_cast<int64_t>(amount))); }

}  // namespace

void GuildDetailView::SetDetail(const proto::GuildDetail& detail) {
  guildMasterName->SetText(LeaderOf(detail));
  memberNum->SetText(app::Term("Guild/MemberCount", detail.members_size(), detail.max_member_count()));
  textIntroduction->SetText(detail.guild().description());
  const pmisc::GuildBoard board = TopBoardOf(detail);
  textOperationBoardTitle->SetText(board.title());
  textOperationBoard->SetText(std::string(engine::Trim(board.message())));
  ShowAmount(*guildDodo, detail.guild().dodo());
  ShowAmount(*guildStar, detail.guild().star());
  ShowAmount(*guildMoon, detail.guild().moon());
  ShowAmount(*textContributionGuild, detail.contribution_guild());
  detail.donate_badge() != 0 ? badgeDonate->Show(0) : badgeDonate->Hide();
}

void GuildDetailView::ShowForMembers(bool isMember) {
  rootIntroduction->SetActive(!isMember);
  rootOperationBoard->SetActive(isMember);
  rootGuildResources->SetActive(isMember);
}

}  // namespace guild
