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
  const bool isOwn = arg->dispMode == Args::DispMode::Joined;
  if (isOwn) arg->guildId = GuildUtils::OwnGuildId();  // they may have changed guilds since
  const bool canOpen = !isOwn || GuildUtils::IsInGuildOrLeaves();
  membersView->Object().SetActive(canOpen);
  return canOpen ? membersView->StartAsync(*arg) : engine::Finished();
}

}  // namespace guild
