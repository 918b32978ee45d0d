#include "features/guild/hall/top/guild_top_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/character/stats/buff_list/buff_list_view.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/guild/hall/dialogs/guild_board_dialog.h"
#include "features/guild/hall/dialogs/guild_donation_dialog.h"
#include "features/guild/hall/dialogs/weekly_contribution_dialog.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_args.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/guild/hall/top/guild_detail_view.h"
#include "features/guild/hall/top/guild_joined_top_view.h"
#include "features/guild/hall/top/guild_not_joined_top_view.h"
#include "features/guild/hall/top/guild_square.h"
#include "features/guild/hall/top/guild_status_view.h"
#include "features/home/field/field_guild_scene.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "proto/guild_contents.pb.h"
#include "scene/navigation/transition.h"

namespace guild {

using app::Term;
using engine::Task;

GuildTopBehaviour::GuildTopBehaviour() = default;
GuildTopBehaviour::~GuildTopBehaviour() = default;

Task<> GuildTopBehaviour::StartAsync(scene::Scene& scene) {
  const bool isJoined = scene.Name() == "guild_joined_top";
  audio::BgmHelper::PlayGuild();
  common::HeaderMenuPresenter::Connect(
      scene, *header,
      {.title = isJoined ? Term("Guild/MenuTitleJoinedTop") : Term("Guild/MenuTitleNotJoinedTop"),
       .type = isJoined ? common::ContentType::Guild : common::ContentType::Default,
       .help = proto::FunctionalTutorialID::Guild});
  rootGuildTop->SetActive(false);
  joinedView->Object().SetActive(false);
  notJoinedView->Object().SetActive(false);
  guildDetailView->ShowForMembers(isJoined);
  guildStatusView->ShowSettingButton(isJoined);
  subscriptions << guildStatusView->ObserveGuildRankingButtonTapEvent().Subscribe(
      [](auto) { scene::Transition::Jump("ranking", GuildRankingArg()); });
  buffList->Setup();

  const uint64_t guildId = isJoined ? GuildUtils::OwnGuildId() : scene.GetOrMakeArg<GuildNotJoinedTopArgs>()->guildId;
  co_await square->StartSceneAsync(guildId);
  if (!isJoined) co_return co_await StartNotJoined(guildId);
  const auto arg = scene.GetOrMakeArg<GuildJoinedTopArgs>();
  if (arg->isFromGuildBefore)  // not to the screen on which the guild was founded
    header->BackButton().SetBackButtonEvent([] { scene::Transition::Next("field_normal"); });
  co_await StartJoined(arg);
}

void GuildTopBehaviour::SetDetail(const Detail& detail) {
  rootGuildTop->SetActive(true);
  guildStatusView->SetDetail(*detail);
  guildDetailView->SetDetail(*detail);
  UpdateFieldPlayers(*square, *detail);
}

Task<> GuildTopBehaviour::StartJoined(std::shared_ptr<GuildJoinedTopArgs> arg) {
  const auto detail = co_await LoadOwnGuild(net::GuildApi::TopAsync(GetPartyMember(), GetNpcNum()));
  // The castle's facilities raise the combat power, which is shown to a new member.
  if (arg->beforePower != 0) co_await net::GuildFacilityApi::ListAsync(/*isAllowNoMember=*/false);
  ShowFieldPlayers(*square, detail);
  subscriptions << ObserveOwnGuild().Subscribe([this](const Detail& latest) { SetDetail(latest); });
  RunOn(guildStatusView->ObserveSettingButtonTapEvent(), [this] { return joinedView->OpenSetting(); });
  RunOn(guildDetailView->ObserveOpenBoardTapEvent(), &GuildBoardDialogView::Open);
  RunOn(guildDetailView->ObserveDonationButtonTapEvent(), &GuildDonationDialogView::Open);
  subscriptions << guildDetailView->ObserveContributionTapEvent().Subscribe(
      [](auto) { WeeklyContributionDialogView::Open(); });
  joinedView->Object().SetActive(true);
  joinedView->Start(arg);
}

Task<> GuildTopBehaviour::StartNotJoined(uint64_t guildId) {
  const auto detail = co_await net::GuildApi::TopOtherAsync(guildId, GetPartyMember(), GetNpcNum());
  if (net::ApiErrorCode::Get(detail->error()) != net::ApiErrorCode::None) co_return;  // the request has shown a message
  ShowFieldPlayers(*square, detail);
  SetDetail(detail);
  notJoinedView->Object().SetActive(true);
  notJoinedView->Start(detail);
  subscriptions << notJoinedView->ObserveUpdateDetail().Subscribe([this](const Detail& latest) { SetDetail(latest); });
}

}  // namespace guild
