// The dialog for the favourite characters in the player's own profile, and their costumes.

#pragma once

#include "features/common/icons/equipment_slot_views.h"
#include "features/social/profiles/requests/favorite_equipment.h"
#include "ui/dialogs/open_closable.h"

namespace social {

class FavoriteDeckLineView : public engine::Component {
 public:
  void Show(const FavoriteEquipment& favorites, int slot, const items::EquipmentList& owned);

  rx::Observable<rx::Unit> ObserveFavoriteClick() const { return favoriteIconView->ObserveClicked(); }
  rx::Observable<character::SkinPosition> ObserveSkinClick() const;

 private:
  engine::Ref<common::EquipmentSelectionIconView> favoriteIconView{this, "favoriteIconView"};
  engine::RefList<common::EquipmentSelectionIconView> skinIconViews{this, "skinIconViews",
                                                                    FavoriteEquipment::Positions.size()};
  // Marks the favourite that represents the player in the chat.
  engine::Ref<engine::SceneObject> chatIcon{this, "chatIcon"};
};

class FavoriteEquipmentDialogView : public ui::InformationDialogView {
 public:
  // Disposing the result closes the dialog.
  static rx::Disposable Open();

  engine::RefList<FavoriteDeckLineView> lines{this, "lines", FavoriteEquipment::Slots};
};

}  // namespace social
