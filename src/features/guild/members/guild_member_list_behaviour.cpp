#include "features/guild/members/guild_member_list_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/guild/members/guild_members_view.h"
#include "net/errors/guild_error_dialog.h"

namespace guild {
namespace {

using Args = scene::GuildMembersArgs;

std::shared_ptr<Args> OwnMembers() {
  const auto arg = std::make_shared<Args>();
  arg->guildId = GuildUtils::OwnGuildId();
  arg->dispMode = arg->guildId == 0 ? Args::DispMode::NotJoined : Args::DispMode::Joined;
  return arg;
}

bool CanOpen(const Args& arg) {
  return arg.guildId != 0 && (arg.dispMode == Args::DispMode::NotJoined || arg.guildId == GuildUtils::OwnGuildId());
}

}  // namespace

GuildMemberListBehaviour::GuildMemberListBehaviour() : header(this, "header"), membersView(this, "membersView") {}
GuildMemberListBehaviour::~GuildMemberListBehaviour() = default;

engine::Task<> GuildMemberListBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayGuild();
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = app::Term("Guild/MenuTitleMembers")});
  const auto arg = scene.GetOrMakeArg<Args>(OwnMembers);
  membersView->Object().SetActive(CanOpen(*arg));
  if (CanOpen(*arg)) co_return co_await membersView->StartAsync(*arg);
  net::GuildErrorDialog::NoMember([] { scene::Transition::Jump("field_normal"); });
}

}  // namespace guild
