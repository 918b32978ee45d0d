#include "features/guild/members/guild_member_list_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/guild/members/guild_members_view.h"

namespace guild {

using Args = scene::GuildMembersArgs;

GuildMemberListBehaviour::GuildMemberListBehaviour() = default;
GuildMemberListBehaviour::~GuildMemberListBehaviour() = default;

engine::Task<> GuildMemberListBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayGuild();
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = app::Term("Guild/MenuTitleMembers")});
  const auto arg = scene.GetOrMakeArg<Args>();
  if (arg->dispMode == Args::DispMode::Joined) arg->guildId = GuildUtils::OwnGuildId();  // may be another guild now
  return membersView->StartAsync(*arg);
}

}  // namespace guild
