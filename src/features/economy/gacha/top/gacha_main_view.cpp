#include "features/economy/gacha/top/gacha_main_view.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "assets/downloads/storage.h"
#include "assets/loading/async_loading_manager.h"
#include "audio/movie.h"
#include "features/economy/gacha/dialogs/gacha_pickup_dialog_view.h"
#include "features/economy/gacha/rules/gacha_helper.h"
#include "ui/indicators/loading_progress.h"
#include "ui/web/web_view_request.h"

namespace economy {

void GachaMainView::Created() {
  subscriptions << lawButton->ObserveClick().Subscribe(
      [](auto) { ui::WebViewRequest::Show(ui::WebViewUrls::Payment()); });
}

void GachaMainView::Show(const GachaModel& gacha) {
  const pmaster::Gacha& row = gacha.Master();
  playing = LoadAndPlay(row.movie_resource_id()).Owned();
  logoImage->SetAssetPath(assets::AssetPath(std::to_string(row.logo_resource_id())));
  titleText->SetText(master::GetTitle(row));
  periodText->SetText(master::GetEndPeriod(row));
  descriptionText->SetText(master::GetDescription(row));
  bonusButton->Object().SetActive(gacha.HasBonus());
  ceilingRoot->SetActive(gacha.HasExchange());
  SetOwnedPoint(gacha.GetOwnedPoint());
  ShowTicket(row.ticket_item_id());
  ShowPickups(gacha.Pickups());
  UpdateButtons(gacha);
}

void GachaMainView::UpdateButtons(const GachaModel& gacha) {
  const bool hasSingles = gacha.Type() == GachaType::Normal;
  singlePaidButton->Show(hasSingles ? GachaButtonDisplay::SinglePaid(gacha) : std::nullopt);
  singleAdButton->Show(hasSingles ? GachaButtonDisplay::SingleAd(gacha) : std::nullopt);
  singleButton->Show(hasSingles ? GachaButtonDisplay::Single(gacha) : std::nullopt);
  lumpButton->Show(GachaButtonDisplay::Lump(gacha));
}

void GachaMainView::DisableButtons() {
  for (auto* const button : {&*singlePaidButton, &*singleAdButton, &*singleButton, &*lumpButton})
    button->SetInteractable(false);
}

void GachaMainView::SetOwnedPoint(uint32_t points) { pointsText->SetText(app::Term("Gacha/Points", points)); }

void GachaMainView::ShowTicket(uint32_t ticketItemId) {
  const uint32_t iconId = GachaHelper::GetTicketIconId(ticketItemId);
  ticketRoot->SetActive(iconId != 0);
  if (iconId == 0) return;
  ticketIcon->SetAssetPath(assets::AssetPath(std::to_string(iconId)));
  ticketQuantity->SetText(engine::Format("{0:#,0}", GachaHelper::GetTicketQuantity(ticketItemId)));
}

void GachaMainView::ShowPickups(master::Rows<pmaster::GachaPickup> pickups) {
  for (size_t i = 0; i < pickupIcons.size(); ++i) {
    pickupIcons[i]->SetActive(i < pickups.size());
    if (i < pickups.size()) pickupIcons[i]->SetEquipment(*PreviewOf(*pickups[i]));
  }
}

engine::Task<> GachaMainView::LoadAndPlay(uint32_t movieId) {
  movie->player.Stop();
  movie->Object().SetActive(false);
  if (movieId == 0) co_return;

  if (!assets::Storage::Instance().IsExistCache(movieId)) {
    audio::Movie::Load(movieId);
    ui::LoadingProgress::Instance().Show(ui::GaugeOptions{});
    co_await assets::AsyncLoadingManager::Instance().IsFinishLoading();
  }
  const bool isTutorial = !app::IsTutorialDone(*app::StoredContext::Instance().Get<puser::Player>());
  audio::Movie::Play(movie->player, movieId, true, 0, isTutorial);
  const auto& info = movie->player.Info();
  movie->Object().SetActive(info && !info->still.empty());
}

}  // namespace economy
