/*
 * Starts the contest's scene and keeps it current. StartAsync loads the square, the own guild and
 * the contest's first reply in turn; FollowTheClock then starts a tick every half second, which
 * recomputes the schedule and hands it to the views, and a poll, which only stores a new reply in
 * the schedule. The schedule is the state they share, so a polled change appears with the next
 * tick.
 */
#include "features/guild/gve/top/gve_top_root_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "engine/rx/time.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "features/guild/gve/info_window/gve_top_info_window_view.h"
#include "features/guild/gve/top/gve_top_battle_button_view.h"
#include "features/guild/gve/top/gve_top_menu_view.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/guild/hall/top/guild_square.h"
#include "features/home/field/field_guild_scene.h"
#include "master/master_util.h"
#include "master/queries/contents.h"
#include "net/api/guild_api.h"
#include "net/api/guild_contents_api.h"
#include "pmaster/contents.pb.h"
#include "proto/gvg.pb.h"
#include "scene/args/dungeon_args.h"
#include "scene/navigation/transition.h"

namespace guild {

using engine::Task;

namespace {

void JumpToDungeon() {
  const auto contents = master::ContentsMaster::FindInPeriodByType(uint32_t(dungeons::DungeonType::GvE));
  // Without contest contents in their period, the tap does nothing.
  if (!contents) return;
  scene::Transition::Jump("dungeon_gve", std::make_shared<scene::DungeonSceneParameter>(contents->id()));
}

}  // namespace

GvETopRootBehaviour::GvETopRootBehaviour() = default;
GvETopRootBehaviour::~GvETopRootBehaviour() = default;

Task<> GvETopRootBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayGuild();
  common::HeaderMenuPresenter::Connect(
      scene, *header, {.title = app::Term("Guild/MenuGvETop"), .help = proto::FunctionalTutorialID::Gve});
  // Hidden until the first reply is stored, so that the view doesn't appear without the contest's
  // state.
  gveTopView->SetActive(false);
  co_await square->StartSceneAsync(GuildUtils::OwnGuildId());

  const auto detail = co_await LoadOwnGuild(net::GuildApi::TopAsync(GetPartyMember(), GetNpcNum()));
  ShowFieldPlayers(*square, detail);
  gveSchedule.SetGvETopResponse(co_await net::GvEApi::TopAsync());

  gveTopView->SetActive(true);
  subscriptions << ObserveOwnGuild().Subscribe([this](const auto& latest) {
    informationWindow->UpdateOperationBoard(*latest);
    UpdateFieldPlayers(*square, *latest);
  });
  subscriptions << battleButton->ObserveTapButtonBattle().Subscribe([](auto) { JumpToDungeon(); });
  FollowTheClock();
}

void GvETopRootBehaviour::FollowTheClock() {
  constexpr double kTickSeconds = 0.5;
  // Subscribed before the timer starts: the first Update already reports a change, and the header
  // would miss it.
  subscriptions << gveSchedule.ObserveChangeStatus().Subscribe(
      [this](auto) { informationWindow->UpdateHeader(gveSchedule); });
  subscriptions << rx::Timer(0, kTickSeconds).Subscribe([this](auto) {
    // Must come first, because the three calls below read the status and the round that it stores.
    gveSchedule.Update();
    battleButton->UpdateTimer(gveSchedule);
    informationWindow->UpdateTimer(gveSchedule);
    direction.UpdateTimer(gveSchedule);
  });
  const auto pollSeconds = master::MasterUtil::GetConstantValue<uint32_t>("gve_top_polling_seconds", 100);
  RunOn(rx::Interval(pollSeconds), [this] { return UpdateGveTop(); });
}

Task<> GvETopRootBehaviour::UpdateGveTop() {
  // A null reply leaves the previous one in place, so the views go on with the last known state.
  gveSchedule.SetGvETopResponse(co_await net::GvEApi::TopAsync().InBackground());
}

}  // namespace guild
