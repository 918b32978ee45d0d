// A row or column of tabs, of which one is selected:
//
//   engine::Ref<ui::TabButtonGroup> tabs{this, "tabs"};
//
//   const auto weapons = std::make_shared<ui::TabButtonGroupNode>(Term("EquipmentStylishWeapon"));
//   subscriptions << weapons->onSelect.Subscribe([this](auto) { ShowWeapons(); });
//   tabs->Setup({weapons, armors});
//   tabs->SelectNode(0);
//
// Use a GeneralTabGroup for tabs that only represent values, and a TabGroup for pages.

#pragma once

#include <memory>

#include "engine/rx/property.h"
#include "engine/scene/component.h"

namespace ui {

class TabButtonView;

// The content of a tab, which may change, and the event of its selection.
struct TabButtonGroupNode {
  explicit TabButtonGroupNode(std::string tabName, std::string tabIconName = {})
      : tabName(std::move(tabName)), tabIconName(std::move(tabIconName)) {}

  rx::ReactiveProperty<std::string> tabName;
  const std::string tabIconName;
  rx::ReactiveProperty<uint32_t> quantity;
  rx::ReactiveProperty<bool> isShowBadge;
  rx::Subject<rx::Unit> onSelect;
};
using TabNodePtr = std::shared_ptr<TabButtonGroupNode>;

class TabButtonGroup : public engine::Component {
 public:
  TabButtonGroup();
  ~TabButtonGroup() override;

  // Replaces all tabs; none is selected then. Without an original, the layout defines their look.
  void Setup(const std::vector<TabNodePtr>& nodes, const TabButtonView* original = nullptr);
  // Adds a tab at the end.
  void AddNode(const TabNodePtr& node, const TabButtonView* original = nullptr);
  void Clear();

  // With `enableAction`, the tab's onSelect emits even if it was already selected. An unknown tab is ignored.
  void SelectNode(const TabNodePtr& node, bool enableAction = true);
  void SelectNode(size_t index, bool enableAction = true);

  // Null if the tab isn't in this group.
  TabButtonView* FindView(const TabNodePtr& node) const;

 private:
  struct ButtonNode {
    TabNodePtr data;
    engine::Weak<TabButtonView> view;
  };
  void Select(const ButtonNode& chosen, bool enableAction = true);

  engine::Ref<engine::SceneObject> tabContainer{this, "tabContainer"};
  engine::Template<TabButtonView> tabPrefab{this, "tabPrefab"};
  std::vector<ButtonNode> nodes;
  engine::Weak<TabButtonView> currentNode;
};

}  // namespace ui
