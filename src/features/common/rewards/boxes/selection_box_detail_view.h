// The equipment that a choice box offers, at maximum growth. A tap opens a piece's details.

#pragma once

#include "master/master_data.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace pmaster {
class Reward;
}

namespace common {

class SelectionBoxDetailView : public ui::InformationDialogView {
 public:
  void Setup(master::Rows<pmaster::Reward> rewards);

 private:
  engine::Ref<ui::VerticalScrollView> list{this, "list"};
};

}  // namespace common
