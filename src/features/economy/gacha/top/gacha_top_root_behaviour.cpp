#include "features/economy/gacha/top/gacha_top_root_behaviour.h"

#include "app/advertising/ads_context.h"
#include "app/cloud/log_event.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/economy/gacha/dialogs/gacha_bonus_dialog_view.h"
#include "features/economy/gacha/dialogs/gacha_ceiling_select_dialog_view.h"
#include "features/economy/gacha/dialogs/gacha_detail_dialog_view.h"
#include "features/economy/gacha/dialogs/gacha_pickup_dialog_view.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "proto/reward.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/marquee/general_marquee.h"
#include "ui/sounds/in_build_music.h"

namespace economy {

engine::Task<> GachaTopRootBehaviour::StartAsync(scene::Scene& scene) {
  using enum common::HeaderCurrency;
  ui::Play(ui::InBuildBgm::Gacha);
  scene.Subscriptions() << ui::GeneralMarquee::Instance().Suspend();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("MenuLabelGacha"),
                                        .type = common::ContentType::Gacha,
                                        .help = proto::FunctionalTutorialID::Gacha});
  header->Currencies().ShowOnly({RedOrb, BlueOrb, Dodo, YellPoint});
  app::LogSceneTransition("gacha_top");

  arg = scene.GetOrMakeArg<scene::GachaTopArg>();
  scene.SetArg(arg);
  const auto gachas = GachaRepository::CreateAllInSession(arg->isTutorial);
  gachaMainView->Object().SetActive(!gachas.empty());
  ShowBanners(gachas, arg->gachaId);
  if (gachas.empty()) {
    engine::LogWarning("Gacha is empty.");
    co_return;
  }

  ConnectDrawButtons();
  ConnectDialogs();
  FollowTimeAndPoints();
  scene.Subscriptions() << purchaseDialog.ObservePurchaseResult().Subscribe(
      [](const auto& drawn) { scene::Transition::Jump("gacha_result", drawn); });
  if (!arg->isTutorial) Run(app::AdsContext::Instance().PreloadRewardedAdOnNextFrame());
}

void GachaTopRootBehaviour::ShowBanners(const std::vector<GachaModel>& gachas, uint32_t selectedId) {
  banners.emplace(*gachaScrollView);
  auto first = std::ranges::find(gachas, selectedId, &GachaModel::Id);
  if (first == gachas.end()) first = gachas.begin();
  if (first != gachas.end()) Select(*first);

  banners->SetList(gachas, [this](GachaBannerView& row, const GachaModel& gacha) {
    // An exchange may have changed the points since the list was made.
    row.SetGacha(gacha, [this, &shown = gacha.Master()] { Select(GachaRepository::CreateGacha(shown)); });
    row.Select(gacha.Id() == selectedGacha->Id());
  });
  banners->MoveToTargetIndex(static_cast<int>(first - gachas.begin()));
}

void GachaTopRootBehaviour::Select(const GachaModel& gacha) {
  if (selectedGacha && selectedGacha->Id() == gacha.Id()) return;
  selectedGacha = gacha;
  arg->gachaId = gacha.Id();
  for (const auto& [row, shown] : banners->GetPairs()) row->Select(shown.Id() == gacha.Id());
  gachaMainView->Show(gacha);
  if (!gacha.HasExchange() || !gacha.HasShowDialogExChangePoint()) return;
  offer = ui::Owned(ui::OpenOkCancel(app::Term("Gacha/ConfirmSelectListGachaCeiling"),
                                     [this] { OpenDialog<GachaCeilingSelectDialogView>(); }));
}

void GachaTopRootBehaviour::ConnectDrawButtons() {
  const GachaMainView& view = *gachaMainView;
  const auto singles = view.singleButton->ObserveClicked().Merge(view.singleAdButton->ObserveClicked());
  subscriptions << singles.Subscribe(
      [this](GachaPaymentType payment) { purchaseDialog.OpenSingle(payment, *selectedGacha); });
  subscriptions << view.singlePaidButton->ObserveClicked().Subscribe(
      [this](auto) { purchaseDialog.OpenSinglePaid(*selectedGacha); });
  subscriptions << view.lumpButton->ObserveClicked().Subscribe(
      [this](auto) { purchaseDialog.OpenLump(*selectedGacha); });
}

void GachaTopRootBehaviour::ConnectDialogs() {
  const GachaMainView& view = *gachaMainView;
  subscriptions << view.bonusButton->ObserveClick().Subscribe([this](auto) { OpenDialog<GachaBonusDialogView>(); });
  subscriptions << view.pickupButton->ObserveClick().Subscribe([this](auto) { OpenDialog<GachaPickupDialogView>(); });
  subscriptions << view.detailButton->ObserveClick().Subscribe([this](auto) { OpenDialog<GachaDetailDialogView>(); });
  subscriptions << view.selectListButton->ObserveClick().Subscribe(
      [this](auto) { OpenDialog<GachaCeilingSelectDialogView>(); });
}

void GachaTopRootBehaviour::FollowTimeAndPoints() {
  subscriptions << clock.ObserveEverySecond().Subscribe([this](auto) {
    if (selectedGacha->IsExpired()) gachaMainView->DisableButtons();
  });
  subscriptions << clock.ObserveChangeAppdate().Subscribe([this](auto) {
    if (!selectedGacha->IsExpired()) gachaMainView->UpdateButtons(*selectedGacha);
  });
  const auto histories = app::StoredContext::Instance().ObserveStoredData<proto::StoredGachaHistory>();
  subscriptions << histories.Subscribe([this](const auto&) {
    selectedGacha = GachaRepository::CreateGacha(selectedGacha->Master());
    gachaMainView->SetOwnedPoint(selectedGacha->GetOwnedPoint());
  });
}

template <class TView>
void GachaTopRootBehaviour::OpenDialog() {
  dialog = ui::OpenClosable<TView>([gacha = *selectedGacha](TView& view) { view.Show(gacha); });
}

}  // namespace economy
