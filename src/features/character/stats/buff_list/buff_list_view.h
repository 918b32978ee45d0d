// The button on the field and guild screens that opens the list of active buffs.

#pragma once

#include "features/character/stats/buff_list/buff_list_node_view.h"
#include "ui/lists/scroll_list_controller.h"

namespace character {

class BuffListViwe : public engine::Component {
 public:
  // Collects the buffs anew and closes the list. Without any, the button is disabled.
  void Setup();

 private:
  void Created() override;
  void Open();
  void Close();

  std::vector<Buff> buffs;
  std::optional<ui::ScrollListController<BuffListNodeView, Buff>> rows;
  rx::SerialDisposable backKeyEvent;
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::SceneObject> panel{this, "panel"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
};

}  // namespace character
