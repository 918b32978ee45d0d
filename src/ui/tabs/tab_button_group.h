// A row or column of tabs, of which one is selected:
//
//   engine::Ref<ui::TabButtonGroup> tabs{this, "tabs"};
//
//   const auto weapons = std::make_shared<ui::TabButtonGroupNode>(Term("Shop/Weapons"));
//   subscriptions << weapons->onSelect.Subscribe([this](auto) { ShowWeapons(); });
//   tabs->Setup({weapons, armors});
//   tabs->SelectNode(0);
//
// Tabs that only stand for values are easier with a GeneralTabGroup, pages with a TabGroup.

#pragma once

#include <memory>

#include "engine/rx/property.h"
#include "engine/scene/component.h"

namespace ui {

class TabButtonView;

// What a tab shows, whenever it changes, and who hears when it is selected.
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

  // In place of those there were; none is selected then. Without an original they look as the layout says.
  void Setup(const std::vector<TabNodePtr>& nodes, const TabButtonView* original = nullptr);
  // One more, at the end.
  void AddNode(const TabNodePtr& node, const TabButtonView* original = nullptr);
  void Clear();

  // With `enableAction` the node is told, even if it is selected already. What isn't there changes nothing.
  void SelectNode(const TabNodePtr& node, bool enableAction = true);
  void SelectNode(size_t index, bool enableAction = true);

  // None if it isn't there.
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
