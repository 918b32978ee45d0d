// Lets the player select an item for a place, and confirm it.

#pragma once

#include "features/common/icons/item_icon_view.h"
#include "features/home/housing/placement/roriz_quantity_view.h"
#include "features/home/housing/rules/roriz_item_repository.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/lists/scroll_list_controller.h"

namespace home {

using RorizChoice = std::optional<RorizSelectUseItemData>;

// Returns none if the player closes the dialog. An entry with `isSetting` is to be removed; a light is lit again.
engine::Task<RorizChoice> SelectUseItem(proto::ItemCategory::Enum category, uint32_t type, bool isTutorial);

class RorizNodeSelectUseItemView : public engine::Component {
 public:
  void Setup(const RorizSelectUseItemData& data, std::function<void()> onTap, bool isTutorial);

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<common::ItemIconView> icon{this, "icon"};
  engine::Ref<engine::Text> itemName{this, "itemName"};
  engine::Ref<engine::SceneObject> placedMark{this, "placedMark"};
  rx::CompositeDisposable shown;
};

class RorizSelectUseItemDialogView : public ui::ClosableDialogView<RorizChoice> {
 public:
  void Setup(proto::ItemCategory::Enum category, uint32_t type, bool isTutorial);

 private:
  engine::Task<> Choose(RorizSelectUseItemData entry);

  engine::Ref<engine::Text> title{this, "title"};
  engine::Ref<ui::VerticalScrollView> list{this, "list"};
  std::optional<ui::ScrollListController<RorizNodeSelectUseItemView, RorizSelectUseItemData>> entries;
  rx::Subject<RorizSelectUseItemData> tapped;
};

class RorizConfirmSetItemDialogView : public ui::ClosableDialogView<bool> {
 public:
  void Setup(const RorizSelectUseItemData& entry);

 private:
  engine::Ref<engine::Text> title{this, "title"}, itemName{this, "itemName"}, description{this, "description"};
  engine::Ref<common::ItemIconView> icon{this, "icon"};
  engine::Ref<RorizQuantityView> setQuantity{this, "setQuantity"};
  engine::Ref<engine::Button> buttonSet{this, "buttonSet"};
  engine::Ref<engine::SceneObject> cannotSet{this, "cannotSet"};
};

}  // namespace home
