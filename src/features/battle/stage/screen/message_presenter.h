// Shows a message if the player has to wait for other players for more than a moment.

#pragma once

#include "engine/scene/weak.h"
#include "features/battle/flow/routine/main_routine_presenter.h"

namespace ui {
class GeneralMessageView;
}

namespace battle {

class MessagePresenter final : public IMessagePresenter {
 public:
  explicit MessagePresenter(ui::GeneralMessageView& waitForOtherPlayers);

  rx::Disposable ReserveWaitForOtherPlayerMessage() override;
  void HideWaitForOtherPlayerMessage() override;

 private:
  engine::Weak<ui::GeneralMessageView> view;
};

}  // namespace battle
