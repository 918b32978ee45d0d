// Shows the offer walls that are due on arrival, one after the other.

#pragma once

#include "features/home/hub/rules/offer_wall_model.h"
#include "ui/dialogs/closable_dialog.h"

namespace engine {
class Toggle;
}
namespace ui {
class AssetBundleImage;
}

namespace home {

struct OfferWallDialogEvent {
  bool clickedDetailButton = false;
  bool hideToday = false;
};

class OfferWallDialogView : public ui::ClosableDialogView<OfferWallDialogEvent> {
 public:
  OfferWallDialogView();
  ~OfferWallDialogView() override;

  void Setup(uint32_t resourceId);

 private:
  void Created() override;

  engine::Ref<ui::AssetBundleImage> image{this, "image"};
  engine::Ref<engine::Button> detailButton{this, "detailButton"}, hideTodayButton{this, "hideTodayButton"};
};

struct OfferWallProcedure {
  // Stops if the player opens a wall's details. Returns true if that changed the scene.
  static engine::Task<bool> Run(OfferWallModel model);
};

}  // namespace home
