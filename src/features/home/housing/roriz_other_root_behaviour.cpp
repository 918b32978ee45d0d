#include "features/home/housing/roriz_other_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/home/housing/good_list_dialog.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/jobs.h"
#include "net/api/roriz_api.h"
#include "pmaster/job.pb.h"
#include "proto/roriz.pb.h"
#include "scene/navigation/scene.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace home {
namespace {

RorizRoomContents ContentsOf(const proto::RorizInfo& info) {
  const auto& first = info.roriz_room().empty() ? proto::RorizRoom::default_instance() : info.roriz_room(0);
  return {.furniture = first.roriz_furniture_setting(),
          .summonItems = {first.roriz_item_area().begin(), first.roriz_item_area().end()},
          .favoriteEquipmentIds = {info.favorite_equipment_id_1(), info.favorite_equipment_id_2(),
                                   info.favorite_equipment_id_3()},
          .ownerId = info.player_id()};
}

float ExpRateOf(const proto::RorizInfo& owner) {
  const auto job = master::Find<pmaster::Job>(owner.job_id());
  if (!job || owner.job_level() >= master::JobMaster::MaxLevel(*job)) return 1;
  double exp = static_cast<double>(owner.job_exp());
  uint32_t required = 0;
  for (const auto* level : master::MasterCache::GetJobLvGroups(job->job_lv_group_id())) {
    if (level->lv() < owner.job_level()) exp -= level->required_exp();
    if (level->lv() == owner.job_level()) required = level->required_exp();
  }
  return required == 0 ? 0 : static_cast<float>(std::clamp(exp / required, 0.0, 1.0));
}

SentGoods GoodsSentToday(uint64_t ownerId) {
  return SentGoods::Today(app::StoredContext::Instance(), ownerId, app::AppDateTime::Now());
}

}  // namespace

engine::Task<> RorizOtherRootBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayHometown();
  const auto args = scene.GetOrMakeArg<scene::RorizOtherArgs>();
  scene.SetArg(args);
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("Field/OtherRoomTitle"),
                                        .type = client::ContentType::OtherHideout,
                                        .subMenu = subMenu.Get()});

  info = co_await (args->targetPlayerId != 0 ? net::RorizApi::PlayerInfoAsync(args->targetPlayerId)
                                             : net::RorizApi::PlayerRecommendAsync(args->targetPresetId));
  args->targetPlayerId = info->player_id();  // if the player returns here, the same room shows
  co_await room->LoadAsync(ContentsOf(*info));
  ConnectSubMenu();
  ShowOwner();
  ui::TutorialEventSystem::GetGuide(std::exchange(args->guide, client::TutorialEvCode::None)).Play();
}

void RorizOtherRootBehaviour::ConnectSubMenu() {
  using Shortcut = common::SubMenuBlockView::Shortcut;
  subMenu->SetType(client::ContentType::OtherHideout);
  goodList->SetLastReceiveGoodTime(info->self_last_roriz_received_good_at());
  subscriptions << goodList->ObserveIsShowBadge().Subscribe(
      [this](bool isOn) { subMenu->SetShowBadge(Shortcut::LikeListFromOtherRoriz, isOn); });
  subscriptions << subMenu->ObserveTap(Shortcut::RandomVisitFromOtherRoriz).Subscribe([](auto) { VisitRoom(0); });
  RunOn(subMenu->ObserveTap(Shortcut::LikeListFromOtherRoriz), [this] { return OpenGoodList(goodList); });
}

void RorizOtherRootBehaviour::ShowOwner() {
  const bool hasOwner = info->player_id() != 0;
  buttonProfile->Object().SetActive(hasOwner);
  buttonGood->Object().SetActive(hasOwner);
  playerStatusView->Object().SetActive(hasOwner);
  header->Currencies().SetShow(common::HeaderCurrency::LikeOther, hasOwner);
  if (!hasOwner) return;

  header->Currencies().SetValueLikeOther(info->total_good_count());
  playerStatusView->Setup({.playerId = info->player_id(),
                           .playerName = info->nickname(),
                           .titleId = info->player_title_id(),
                           .jobId = info->job_id(),
                           .jobLevel = info->job_level(),
                           .expRate = ExpRateOf(*info),
                           .power = info->power()});
  buttonGood->SetInteractable(!GoodsSentToday(info->player_id()).includesOwner);
  RunOn(buttonProfile->ObserveClick(),
        [this] { return social::PlayerProfileDialogLauncher::Launch(info->player_id()); });
  RunOn(buttonGood->ObserveClick(), [this] { return Like(); });
}

engine::Task<> RorizOtherRootBehaviour::Like() {
  const uint32_t sent = GoodsSentToday(info->player_id()).count;
  const auto most = master::MasterUtil::GetConstantValue<uint32_t>("roriz_good_max_count");
  const auto recovering = master::MasterUtil::GetConstantValue<uint32_t>("roriz_good_recover_max_count");
  const uint32_t recoveringLeft = recovering - std::min(sent, recovering);
  if (sent >= most) co_return co_await ui::Inform(app::Term("Field/MessageErrorSendLimit", sent, most, recoveringLeft));
  if (!co_await ui::Confirm(app::Term("Field/MessageSendGood", sent, most, recoveringLeft), app::Term("Yes"),
                            app::Term("No")))
    co_return;

  co_await net::RorizApi::PlayerGoodAsync(info->player_id());
  buttonGood->SetInteractable(false);
  header->Currencies().SetValueLikeOther(info->total_good_count() + 1);
}

}  // namespace home
