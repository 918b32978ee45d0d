/*
 * Carries a draw from the scene argument to the offer of the next one. StartAsync sets up the
 * header, the gacha model and the assets of the reveal, then starts ResultSequence, which plays
 * the reveal, lists the rewards, shows the bonuses and counts up the points. Only after that does
 * SubscribePurchaseAgain make the draw buttons react. A new draw leads to "gacha_result" again,
 * with its own result as the argument.
 */
#include "features/economy/gacha/result/gacha_result_root_behaviour.h"

#include "app/stored_data/stored_context.h"
#include "audio/sound.h"
#include "engine/task/waits.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/rewards/item_get.h"
#include "features/economy/gacha/rules/gacha_helper.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "features/economy/gacha/rules/gacha_texts.h"
#include "proto/reward.pb.h"
#include "scene/back_key_event.h"
#include "ui/marquee/general_marquee.h"
#include "ui/sounds/in_build_music.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace economy {
namespace {

// The router drops requests until the scene has started.
engine::Task<> LeaveOnceStarted(scene::Scene& scene) {
  co_await engine::FirstOf(scene::LifeCycle::ObserveStarted());
  scene.Done();
}

}  // namespace

engine::Task<> GachaResultRootBehaviour::StartAsync(scene::Scene& scene) {
  using enum common::HeaderCurrency;
  const auto given = scene.GetArg<GachaResultArg>();
  // The leaving is handed to the scene instead of being awaited: it waits for the scene's start,
  // and this method is part of that start.
  if (!given) co_return scene.Run(LeaveOnceStarted(scene));

  // Moved out through `given`, because `arg` points to a const object. Held by the scene, the
  // guard still covers files that are loaded after this method.
  scene.Subscriptions() << std::move(given->tolerance);
  arg = given;
  ui::Play(ui::InBuildBgm::GachaSummon);
  scene.Subscriptions() << ui::GeneralMarquee::Instance().Suspend();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("MenuLabelGachaResult"), .showsMainMenu = false});
  header->Currencies().ShowOnly({RedOrb, BlueOrb, YellPoint});
  header->Object().SetActive(false);
  uiBackground->SetActive(false);
  scene.Subscriptions() << gachaResultView->backButton->ObserveClick().Subscribe([&scene](auto) { scene.Done(); });

  gacha = GachaRepository::CreateById(arg->result->gacha_id());
  const auto rewards = CreateRewardDataList(*arg->result, gacha->Pickups());
  // The reveal is a member because ResultSequence plays it after this method has ended. Its assets
  // are awaited here, so the sequence begins with the loading done.
  co_await reveal.emplace(rewards, *gachaResultUIFrontView, *gachaResultOpenRewardView).CreateAssets();
  scene.RunOrLeave(ResultSequence(rewards));
}

// Takes the rewards by value, since it goes on after StartAsync and its local list are gone.
engine::Task<> GachaResultRootBehaviour::ResultSequence(RewardDataList rewards) {
  constexpr int kListCue = 10509;
  constexpr auto kCompleted = ui::TutorialEvCode::Gacha_NotifyResultEffectCompleted;
  // Lives as long as the coroutine, so the back key stands for the skip button during the list and
  // the bonuses too, not just the reveal.
  const rx::Guard backKey(scene::BackKeyEvent::RedirectTo(gachaResultUIFrontView->SkipButton()));
  co_await reveal->Play();

  uiBackground->SetActive(true);
  gachaResultView->Object().SetActive(true);
  audio::Sound::Instance().PlayInBuildSE(kListCue);
  ui::TutorialEventSystem::Notify(kCompleted);
  co_await engine::NextFrame();  // a tutorial needs it to wait for the second notice
  co_await gachaResultView->SetGachaRewards(rewards);

  if (const auto bonuses = GachaHelper::ConvertToBonuses(*arg->result, gacha->Pickups()); !bonuses.empty()) {
    const common::ItemGetOptions options{.title = app::Term("Gacha/BonusTitle"),
                                         .rewardDeliveryType = master::RewardDeliveryType::AsPresent};
    co_await common::ItemGet::Open(bonuses, options);
  }

  const uint32_t points = gacha->GetOwnedPoint();
  // The owned points are taken to include this draw already, so the count starts below them: 130
  // owned and 10 added run from 120 to 130. The min keeps the unsigned difference from wrapping: 4
  // owned and 10 added run from 0 to 4.
  const auto added = static_cast<uint32_t>(rewards.size()) * gacha->PointsPerDraw();
  gachaResultView->ShowGachaCeilingReceivePoint(points - std::min(added, points), points);
  header->Object().SetActive(true);
  gachaResultView->backButton->Object().SetActive(true);
  SubscribePurchaseAgain();
  ui::TutorialEventSystem::Notify(kCompleted);
}

void GachaResultRootBehaviour::SubscribePurchaseAgain() {
  GachaResultView& view = *gachaResultView;
  SetGachaButton();
  view.ShowNotice(ResultNotice(*arg->result, app::StoredContext::Instance().Get<puser::Setting>().get()));

  subscriptions << view.gachaAdButtonView->ObserveClicked().Subscribe(
      [this](GachaPaymentType payment) { purchaseDialog.OpenSingle(payment, *gacha); });
  // Repeats the mode of the draw on show, while the advertisement button above asks for a single
  // draw whatever that mode was.
  subscriptions << view.gachaButtonView->ObserveClicked().Subscribe(
      [this](GachaPaymentType payment) { purchaseDialog.OpenAgain(arg->mode, payment, *gacha); });
  subscriptions << purchaseDialog.ObservePurchaseResult().Subscribe(
      [](const auto& drawn) { scene::Transition::Next("gacha_result", drawn); });
  subscriptions << clock.ObserveChangeAppdate().Subscribe([this](auto) { SetGachaButton(); });
  // Asked every second because the gacha can expire while the player stays here, and because
  // SetGachaButton may fill the buttons anew after that.
  subscriptions << clock.ObserveEverySecond().Subscribe([this](auto) {
    if (!gacha->IsExpired()) return;
    gachaResultView->gachaButtonView->SetInteractable(false);
    gachaResultView->gachaAdButtonView->SetInteractable(false);
  });
}

void GachaResultRootBehaviour::SetGachaButton() {
  gachaResultView->gachaAdButtonView->Show(GachaButtonDisplay::SingleAd(*gacha));
  gachaResultView->gachaButtonView->Show(GachaButtonDisplay::Again(*gacha, arg->mode));
}

}  // namespace economy
