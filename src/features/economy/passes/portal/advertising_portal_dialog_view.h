// Lists where videos can be watched for a reward, and takes the player there.

#pragma once

#include "features/economy/passes/portal/advertising_portal_list_node_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"

namespace economy {

class AdvertisingPortalDialogView : public ui::InformationDialogView {
 public:
  static void Open();

  ~AdvertisingPortalDialogView() override;

  void Setup(std::vector<AdvertisingPortalData> offers);

 private:
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  std::optional<ui::ScrollListController<AdvertisingPortalListNodeView, AdvertisingPortalData>> rows;
};

}  // namespace economy
