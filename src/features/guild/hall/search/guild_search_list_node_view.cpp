#include "features/guild/hall/search/guild_search_list_node_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/text/names.h"
#include "net/api/guild_api.h"
#include "proto/enum_guild.pb.h"

namespace guild {
namespace {

using app::Term;

// Shows the name of a choice; 0 hides the label.
template <class Enum>
void ShowChoice(engine::SceneObject& label, engine::Text& text, uint32_t choice) {
  label.SetActive(choice != 0);
  if (choice != 0)
    text.SetText(Term(engine::Format("Guild/LabelAdvancedSearch{0}", engine::EnumName(static_cast<Enum>(choice)))));
}

}  // namespace

void GuildSearchListNodeView::Set(Category category, const proto::GuildForList& guild) {
  guildSymbolIcon->Load({guild.symbol(), guild.symbol_frame(), guild.symbol_frame_color()});
  guildName->SetText(guild.name());
  guildLv->SetText(Term("Guild/Level", guild.lv()));
  memberNum->SetText(Term("Guild/MemberCount", guild.member_count(), guild.member_max_count()));
  totalCombatPower->SetText(app::ToCommaString(static_cast<int64_t>(guild.power())));
  inviterName->Object().SetActive(category == Category::Invitation);
  inviterName->SetText(Term("Guild/InvitedBy", guild.inviter_player_name()));

  const bool isFree = guild.join_type() == static_cast<uint32_t>(net::GuildJoinType::Free);
  isApplying->SetActive(guild.is_join_requesting() != 0);
  isFreeParticipation->SetActive(isFree);
  isApprovalParticipation->SetActive(!isFree);
  ShowChoice<proto::GuildPlayStyle::Enum>(*playStyleObj, *playStyleText, guild.play_style());
  ShowChoice<proto::GuildRecruitmentTarget::Enum>(*recruitmentTargetObj, *recruitmentTargetText,
                                                  guild.recruitment_target());
}

}  // namespace guild
