#include "features/home/hub/arrival/first_display_procedure.h"

#include <set>

#include "app/cloud/log_event.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "engine/task/contained.h"
#include "engine/task/waits.h"
#include "engine/text/base64.h"
#include "features/battle/hud/ranking/damage_ranking_dialog.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/rewards/dialogs/background_battle_reward_dialog_view.h"
#include "features/common/unlocks/dialog_launcher.h"
#include "features/home/field/tutorials/roriz_tutorial.h"
#include "features/home/field/tutorials/tutorial_script.h"
#include "features/home/housing/roriz_scene.h"
#include "features/home/housing/rules/roriz_ap.h"
#include "features/home/hub/arrival/offer_wall_procedure.h"
#include "features/home/hub/field_change_menu_view.h"
#include "features/home/hub/field_root_behaviour.h"
#include "features/home/hub/login_bonus/login_bonus_dialog_view.h"
#include "features/home/hub/rules/shop_notices.h"
#include "features/home/review/app_review_dialog.h"
#include "features/home/review/rules/app_review.h"
#include "features/home/surveys/survey_dialog.h"
#include "pmaster/condition.pb.h"
#include "proto/field.pb.h"
#include "proto/reward.pb.h"
#include "scene/args/economy_args.h"
#include "scene/navigation/transition.h"
#include "scene/tutorials/tutorial_context.h"
#include "scene/window/window.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/web/web_view_request.h"

namespace home {
namespace {

using app::SaveDataKey;
using Arrival = FirstDisplayProcedure::Arrival;
using engine::Task;

struct ArrivalsSinceStartup : app::Singleton<ArrivalsSinceStartup, app::Lifetime::Process> {
  bool checkedNews = false;
  std::set<uint64_t> visitedPlayerIds;
};

Task<> ShowNewsOnce() {
  if (ArrivalsSinceStartup::Instance().checkedNews) co_return;
  co_await ui::WebViewRequest::ShowAsync(ui::WebViewUrls::NoticeNewsTop());
  ArrivalsSinceStartup::Instance().checkedNews = true;
  // A link in the news may have opened a survey.
  co_await engine::FirstOf(scene::Window::Instance().ObserveDialogActiveChanged().Where(std::logical_not()));
}

Task<> ReceiveLoginBonuses(const proto::FieldTopResponse& top) {
  int presents = int(top.present_box_count());
  for (const auto& receipt : co_await LoginBonusProcedure::ExecuteAsync(LoginBonus::ListOf(top.login_bonus()))) {
    presents += receipt->present_receive_list_size();
  }
  common::BadgePolling::Instance().SetState(common::ContentType::PresentBox, presents);
}

// The server sends results only once. They are saved until they are shown, as the client may end during the news.
proto::FieldTopResponse SaveResults(const proto::FieldTopResponse& top) {
  auto& save = app::SaveData::Instance();
  proto::FieldTopResponse results;
  const auto saved = engine::DecodeBase64(save.GetData(SaveDataKey::ResultsToShow).value_or(""));
  if (!saved || !results.ParseFromString(*saved)) results.Clear();
  const bool isNew = !top.raid_history_list().empty() || top.background_battle_reward().total() != 0;
  if (!isNew) return results;

  results.mutable_raid_history_list()->MergeFrom(top.raid_history_list());
  auto& runs = *results.mutable_background_battle_reward();
  const uint64_t dodo = runs.dodo() + top.background_battle_reward().dodo();
  runs.MergeFrom(top.background_battle_reward());
  runs.set_dodo(dodo);
  save.SetData(SaveDataKey::ResultsToShow, std::optional(engine::EncodeBase64(results.SerializeAsString())));
  return results;
}

Task<> ShowResults(const proto::FieldTopResponse& results) {
  co_await battle::DamageRankingDialogUtil::ShowSequential(
      {results.raid_history_list().begin(), results.raid_history_list().end()});
  if (results.background_battle_reward().total() != 0) {
    co_await common::BackgroundBattleRewardDialogView::Open(results.background_battle_reward());
  }
}

// Uses ChangeMenu, which saves the mode, so that the hub reopens in it after the visit to another room.
Task<> TeachRoom(FieldRootBehaviour& hub) {
  return RorizTutorial::Play(hub.Room(), [&menu = hub.ChangeMenu()](auto mode) {
    if (menu.GetMode() != mode) menu.ChangeMenu();
  });
}

Task<> PresentRoom(RorizScene& room, const Arrival& arrival) {
  co_await engine::Contained([&] { return room.AppearSummonItemChara(); });
  co_await engine::Contained([&] { return room.View().OpenThanksDialogForFirstDisplayProcedure(); });
  if (TakeBurntOutLight()) co_await engine::Contained([&] { return room.View().OpenSetApItemConfirmDialog(); });
  if (arrival.uiMode == scene::FieldNormalArgs::Mode::Roriz) {
    room.View().SetupViewMode(arrival.viewMode);
  } else if (arrival.surveyId != 0) {
    SurveyDialog::Show(arrival.surveyId);
  }
}

Task<> RemindOfDailyPacks() {
  const std::string packs = DailyPackContinuePurchaseUtil::GetDailyPackReminderText();
  if (packs.empty()) co_return;
  DailyPackContinuePurchaseUtil::SaveReminded();
  if (!co_await ui::Confirm(app::Term("Shop/DailyPackReminderConfirm", packs), app::Term("Shop/ToShop"))) co_return;

  const auto shop = std::make_shared<scene::ShopSceneParameter>();
  shop->viewSubCategory = proto::ShopSubCategory::Recommendation;
  scene::Transition::Jump("shop", shop);
}

}  // namespace

Task<> FirstDisplayProcedure::Run(FieldRootBehaviour& hub, Arrival arrival) {
  const proto::FieldTopResponse& top = *arrival.response;
  const uint64_t playerId = app::StoredContext::Instance().Get<puser::Player>()->id();
  const bool isFirstVisit = ArrivalsSinceStartup::Instance().visitedPlayerIds.insert(playerId).second;

  // New visitors are hidden until PresentRoom shows them. Show them also if an error or a transition prevents that.
  const rx::Guard showVisitors([room = engine::Weak(hub.Room())] {
    if (room) room->ShowNewVisitors();
  });

  const proto::FieldTopResponse results = SaveResults(top);
  co_await engine::Contained(&ShowNewsOnce);
  co_await engine::Contained([&] { return ReceiveLoginBonuses(top); });

  const auto canLaunch = [](const pmaster::FunctionalTutorial& tutorial) {
    return tutorial.id() == proto::FunctionalTutorialID::ImportantMission ||
           common::UnlockDialogLauncher::HasDestination(tutorial);
  };
  const auto pending = scene::TutorialContext::TryGetUnlocked(canLaunch);
  const bool introducesMissions = pending && pending->id() == proto::FunctionalTutorialID::ImportantMission;
  if (!introducesMissions && co_await OfferWallProcedure::Run(OfferWallModel(top.guild_id() != 0, isFirstVisit)))
    co_return;

  app::SaveData::Instance().DeleteData(SaveDataKey::ResultsToShow);
  co_await engine::Contained([&] { return ShowResults(results); });
  const bool teachesRoom = RorizTutorial::ShouldPlay();
  if (!teachesRoom) AppReview::CheckCompleteTutorialRoriz();
  co_await ShowReview();

  if (teachesRoom) {
    co_await TeachRoom(hub);
    if (RorizTutorial::ShouldPlay()) co_return;
  } else if (introducesMissions) {
    co_await TutorialScript::PlayImportantMission(*pending);
  } else if (pending) {
    co_await engine::Contained([&] { return common::UnlockDialogLauncher::Launch(*pending); });
  }

  co_await PresentRoom(hub.Room(), arrival);
  co_await RemindOfDailyPacks();
  if (!pending) app::LogSceneTransition("field_normal");
}

}  // namespace home
