// Lists the public channels of one kind with their number of players.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/social/chat/rules/world_channels.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"

namespace social {

class WorldChannelListNode : public engine::Component {
 public:
  void UpdateNode(const WorldChannel& channel, bool isSelected);
  rx::Observable<rx::Unit> ObserveClick() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> channelText{this, "channelText"};
  engine::RefList<engine::Image> congestionImages{this, "congestionImages", 3};
  engine::Ref<engine::SceneObject> selectionFrame{this, "selectionFrame"};
};

// Returns the index of the chosen channel; none if the dialog was closed.
class WorldChannelSelectionDialog : public ui::ClosableDialogView<std::optional<int>> {
 public:
  engine::Task<> Load(net::ChatCategory category);

 private:
  void Created() override;

  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  std::optional<ui::ScrollListController<WorldChannelListNode, WorldChannel>> list;
  rx::CompositeDisposable ofRows;
};

rx::Disposable OpenWorldChannelSelection(net::ChatCategory category, std::function<void(int index)> onSelected);

}  // namespace social
