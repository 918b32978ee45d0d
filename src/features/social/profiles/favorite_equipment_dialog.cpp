#include "features/social/profiles/favorite_equipment_dialog.h"

#include "app/stored_data/stored_context.h"
#include "audio/se_helper.h"
#include "engine/task/task_owner.h"
#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/character/decks/selection/equipment_selection_dialog.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/equipment/rules/stylish_position.h"
#include "puser/player.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace social {

using character::SkinPosition;

void FavoriteDeckLineView::Show(const FavoriteEquipment& favorites, int slot, const items::EquipmentList& owned) {
  favoriteIconView->SetEquipment(*favorites.At(slot));
  chatIcon->SetActive(slot == favorites.FirstSlot());
  for (size_t i = 0; i < skinIconViews.size(); ++i) {
    const SkinPosition position = FavoriteEquipment::Positions[i];
    skinIconViews[i]->SetEquipment(*favorites.GetSkinLine(slot).GetEquipment(position));
    skinIconViews[i]->SetQuantityText(static_cast<uint32_t>(favorites.SkinCandidates(slot, position, owned).size()));
  }
}

rx::Observable<SkinPosition> FavoriteDeckLineView::ObserveSkinClick() const {
  rx::Observable<SkinPosition> clicks;
  for (size_t i = 0; i < skinIconViews.size(); ++i) {
    const SkinPosition position = FavoriteEquipment::Positions[i];
    clicks = clicks.Merge(skinIconViews[i]->ObserveClicked().Select([position](auto) { return position; }));
  }
  return clicks;
}

namespace {

// Exists while the dialog is open. It shows only stored data.
class FavoriteEquipmentPresenter : public engine::TaskOwner {
 public:
  explicit FavoriteEquipmentPresenter(FavoriteEquipmentDialogView& view) : view(view) {
    subscriptions << app::StoredContext::Instance().ObserveStoredData<puser::Player>().Subscribe(
        [this](auto) { Show(); });
    for (int slot = 0; slot < FavoriteEquipment::Slots; ++slot) {
      const FavoriteDeckLineView& line = *view.lines[static_cast<size_t>(slot)];
      subscriptions << line.ObserveFavoriteClick().Subscribe([this, slot](auto) { ChooseFavorite(slot); });
      subscriptions << line.ObserveSkinClick().Subscribe([this, slot](SkinPosition at) { ChooseSkin(slot, at); });
    }
    RunOn(rx::Observable<FavoriteEquipment>(changes), [](const FavoriteEquipment& changed) { return Save(changed); });
  }

 private:
  FavoriteEquipment Favorites() const {
    return {*app::StoredContext::Instance().Get<puser::Player>(),
            [this](uint64_t id) { return owned.FindOrEmpty(id); }};
  }

  void Show() {
    const FavoriteEquipment favorites = Favorites();
    const items::EquipmentList all = owned.GetEquipments();
    for (int slot = 0; slot < FavoriteEquipment::Slots; ++slot)
      view.lines[static_cast<size_t>(slot)]->Show(favorites, slot, all);
  }

  void ChooseFavorite(int slot) {
    audio::SeHelper::Ok();
    dialog = selection.Open({.category = proto::EquipmentGroupCategory::Weapon,
                             .id = Favorites().At(slot)->Id(),
                             .group = character::EquipmentSelectionGroup::FavoriteCharacter,
                             .overwriteEquipments = owned.ObserveEquipments().Select(FavoriteEquipment::Candidates),
                             .isDispEquipmentBoost = false},
                            [this, slot](const items::EquipmentPtr& piece) {
                              FavoriteEquipment changed = Favorites();
                              if (const auto refusal = changed.Pick(slot, piece))
                                ui::OpenOk(*refusal);
                              else
                                changes.OnNext(changed);
                            });
  }

  void ChooseSkin(int slot, SkinPosition position) {
    audio::SeHelper::Ok();
    const auto candidates = owned.ObserveEquipments().Select([this, slot, position](const items::EquipmentList& all) {
      return Favorites().SkinCandidates(slot, position, all);
    });
    dialog = selection.Open({.category = items::ToEquipmentCategory(position),
                             .id = Favorites().GetSkinLine(slot).GetEquipment(position)->Id(),
                             .group = character::EquipmentSelectionGroup::FavoriteStylish,
                             .overwriteEquipments = candidates,
                             .isDispEquipmentBoost = false},
                            [this, slot](const items::EquipmentPtr& piece) {
                              FavoriteEquipment changed = Favorites();
                              changed.PickSkin(slot, piece);
                              changes.OnNext(changed);
                            });
  }

  static engine::Task<> Save(FavoriteEquipment changed) {
    co_await net::PlayerApi::ChangeFavoriteAsync(changed.ToRequest());
  }

  FavoriteEquipmentDialogView& view;
  const items::LightweightEquipmentRepository owned{app::StoredContext::Instance()};
  const character::DeckEquipmentStateProvider states{app::StoredContext::Instance()};
  const character::EquipmentSelectionDialog selection{owned, states};
  rx::Subject<FavoriteEquipment> changes;
  rx::SerialDisposable dialog;
};

}  // namespace

rx::Disposable FavoriteEquipmentDialogView::Open() {
  return ui::OpenClosable<FavoriteEquipmentDialogView>([](FavoriteEquipmentDialogView& view) {
    auto presenter = std::make_shared<FavoriteEquipmentPresenter>(view);
    return rx::Disposable([presenter]() mutable { presenter.reset(); });
  });
}

}  // namespace social
