// The selected gacha: its movie, its texts, what the player has for it, and its buttons.

#pragma once

#include "engine/sound/movie_surface.h"
#include "features/common/icons/equipment_icon_view.h"
#include "features/economy/gacha/draw/gacha_button_view.h"

namespace economy {

class GachaMainView : public engine::Component {
 public:
  void Show(const GachaModel& gacha);
  void UpdateButtons(const GachaModel& gacha);
  void DisableButtons();
  void SetOwnedPoint(uint32_t points);

  engine::Ref<GachaButtonView> singlePaidButton{this, "singlePaidButton"}, singleAdButton{this, "singleAdButton"};
  engine::Ref<GachaButtonView> singleButton{this, "singleButton"}, lumpButton{this, "lumpButton"};
  engine::Ref<engine::Button> bonusButton{this, "bonusButton"}, pickupButton{this, "pickupButton"};
  engine::Ref<engine::Button> detailButton{this, "detailButton"}, selectListButton{this, "selectListButton"};

 private:
  void Created() override;
  void ShowTicket(uint32_t ticketItemId);
  void ShowPickups(const GachaModel& gacha);
  engine::Task<> LoadAndPlay(uint32_t movieId);

  engine::Ref<engine::MovieSurface> movie{this, "movie"};
  engine::Ref<ui::AssetBundleImage> logoImage{this, "logoImage"}, ticketIcon{this, "ticketIcon"};
  engine::Ref<engine::Text> titleText{this, "titleText"}, periodText{this, "periodText"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"};
  engine::Ref<engine::Text> ticketQuantity{this, "ticketQuantity"}, pointsText{this, "pointsText"};
  engine::Ref<engine::SceneObject> ticketRoot{this, "ticketRoot"}, ceilingRoot{this, "ceilingRoot"};
  engine::RefList<common::EquipmentIconView> pickupIcons{this, "pickupIcons", 3};
  engine::Ref<engine::Button> lawButton{this, "lawButton"};
  rx::SerialDisposable playing;
};

}  // namespace economy
