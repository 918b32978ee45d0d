/*
 * Runs two scenes with one behaviour: the guild search and the management office. StartAsync tells
 * them apart by the scene's name, shows the matching view, and waits for that view's start before
 * it launches the guild tutorial. The office part loads the player's invitations first, since both
 * its search badge and the guild badge in the menus depend on them.
 */
#include "features/guild/hall/search/guild_formation_apply_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "audio/voice_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/guild/hall/search/guild_management_office_view.h"
#include "features/guild/hall/search/guild_search_view.h"
#include "net/api/guild_api.h"
#include "proto/player.pb.h"
#include "scene/tutorials/tutorial_context.h"

namespace guild {

using app::Term;
using common::ContentType;

GuildFormationApplyBehaviour::GuildFormationApplyBehaviour() = default;
GuildFormationApplyBehaviour::~GuildFormationApplyBehaviour() = default;

engine::Task<> GuildFormationApplyBehaviour::StartAsync(scene::Scene& scene) {
  // Any other scene name counts as the management office.
  const bool isSearch = scene.Name() == "guild_search";
  audio::BgmHelper::PlayGuild();
  common::HeaderMenuPresenter::Connect(
      scene, *header,
      {.title = isSearch ? Term("Guild/MenuTitleSearch") : Term("Guild/MenuTitleManagementOffice"),
       .type = isSearch ? ContentType::Default : ContentType::Guild,
       .help = proto::FunctionalTutorialID::Guild});
  // Both views are set explicitly, so exactly one is active whatever state they had before.
  managementOfficeView->Object().SetActive(!isSearch);
  searchView->Object().SetActive(isSearch);
  if (isSearch)
    co_await searchView->StartAsync(scene.GetOrMakeArg<GuildSearchArgs>());
  else
    co_await StartOffice(scene);
  // Comes after the awaited start, so the tutorial finds a view that has finished loading.
  scene.Run(scene::TutorialContext::LaunchIfNotDone(proto::FunctionalTutorialID::Guild));
}

engine::Task<> GuildFormationApplyBehaviour::StartOffice(scene::Scene& scene) {
  // The badges, the dialog and the voice below wait for this reply.
  const auto invitations = co_await net::GuildInviteApi::PlayerRequestListAsync();
  const bool isInvited = !invitations->guilds().empty();
  managementOfficeView->ShowSearchBadge(isInvited);
  // Sets the menu's state in both directions, so an earlier badge goes out once no invitation is
  // left.
  common::BadgePolling::Instance().SetState(ContentType::Guild, isInvited ? 1 : 0);
  // A player who comes back has no argument, and has seen the change of power already.
  if (const auto arg = scene.GetArg<GuildManagementOfficeArgs>())
    scene.Run(managementOfficeView->ShowPowerDialog(arg->beforePower));
  // Ends a voice that is still speaking, so that the greeting doesn't overlap with it.
  audio::VoiceHelper::VoiceStop();
  audio::VoiceHelper::Play("V016_0026");
}

}  // namespace guild
