/*
 * Presents the selected gacha: its draw buttons, movie, texts, exchange points, ticket and
 * featured pieces. Show refreshes all of these from one GachaModel and can be called again for
 * another gacha. Most parts are set at once, but the movie runs in a task kept in `playing`, as it
 * may have to be downloaded first. The model is a snapshot, so the buttons and points stay as they
 * are until they are set again.
 */
#include "features/economy/gacha/top/gacha_main_view.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "assets/downloads/storage.h"
#include "assets/loading/async_loading_manager.h"
#include "audio/movie.h"
#include "engine/scene/scene_object.h"
#include "features/economy/gacha/rules/gacha_helper.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "ui/indicators/loading_progress.h"
#include "ui/web/web_view_request.h"

namespace economy {

void GachaMainView::Created() {
  subscriptions << lawButton->ObserveClick().Subscribe(
      [](auto) { ui::WebViewRequest::Show(ui::WebViewUrls::Payment()); });
}

void GachaMainView::Show(const GachaModel& gacha) {
  const pmaster::Gacha& row = gacha.Master();
  UpdateButtons(gacha);  // first, so that no old price stays if a later part fails
  playing = LoadAndPlay(row.movie_resource_id()).Owned();
  logoImage->SetAssetPath(assets::AssetPath(std::to_string(row.logo_resource_id())));
  titleText->SetText(master::GetTitle(row));
  periodText->SetText(master::GetEndPeriod(row));
  descriptionText->SetText(master::GetDescription(row));
  bonusButton->Object().SetActive(gacha.HasBonus());
  ceilingRoot->SetActive(gacha.HasExchange());
  SetOwnedPoint(gacha.GetOwnedPoint());
  ShowTicket(row.ticket_item_id());
  ShowPickups(gacha);
}

void GachaMainView::UpdateButtons(const GachaModel& gacha) {
  // A step-up gacha offers lumps only, so its three single buttons are given no display.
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
  // Id 0 has icon 0, so a gacha without a ticket stops here, before an image or a quantity is
  // looked up.
  if (iconId == 0) return;
  ticketIcon->SetAssetPath(assets::AssetPath(std::to_string(iconId)));
  ticketQuantity->SetText(engine::Format("{0:#,0}", GachaHelper::GetTicketQuantity(ticketItemId)));
}

// Shows the featured pieces as they are drawn, not fully grown.
void GachaMainView::ShowPickups(const GachaModel& gacha) {
  const auto pickups = gacha.Pickups();
  const auto pools = GachaRepository::FindPools(gacha.CurrentOption().gacha_pool_id());
  // Runs over the icons, not the pickups, so that icons left from a gacha with more pickups are
  // hidden. Pickups come by priority, so the lowest ones are dropped when there are too few icons.
  for (size_t i = 0; i < pickupIcons.size(); ++i) {
    const uint32_t id = i < pickups.size() ? pickups[i]->equipment_id() : 0;
    const auto pool = master::First(pools, [id](const auto& each) { return each.equipment_id() == id; });
    // The growth is simulated from both the equipment row and its pool entry. A piece that isn't
    // in the pool of the current step therefore gets no icon.
    const auto row = pool ? master::Find<pmaster::Equipment>(id) : nullptr;
    pickupIcons[i]->SetActive(bool(row));
    if (row) pickupIcons[i]->SetEquipment(*items::LightweightEquipment::SimulateNormalGrowth(*row, *pool));
  }
}

engine::Task<> GachaMainView::LoadAndPlay(uint32_t movieId) {
  // Stops and hides the previous movie before anything else, so it can't stay on screen while the
  // next one loads or when there is none.
  movie->player.Stop();
  movie->Object().SetActive(false);
  if (movieId == 0) co_return;

  if (!assets::Storage::Instance().IsExistCache(movieId)) {
    // Must live until the end of this block, so that it covers the wait for the download below.
    const auto tolerance = assets::AsyncLoadingManager::Instance().TolerateFailures();  // it's only decoration
    audio::Movie::Load(movieId);
    ui::LoadingProgress::Instance().Show(ui::GaugeOptions{});
    co_await assets::AsyncLoadingManager::Instance().IsFinishLoading();
  }
  const bool isTutorial = !app::IsTutorialDone(*app::StoredContext::Instance().Get<puser::Player>());
  audio::Movie::Play(movie->player, movieId, true, 0, isTutorial);
  // Shown only if playback really started; otherwise the movie object stays hidden and the rest of
  // the view is unaffected.
  movie->Object().SetActive(movie->player.Status() == engine::MovieStatus::Playing);
  co_await audio::Movie::SyncMuteContinuously(*movie);
}

}  // namespace economy
