// Tabs that represent values, of which the player selects one:
//
//   ui::GeneralTabGroup<Position> positions{*tabs};
//   positions.Setup({positions.CreateTabNode(Position::Front, Term("EquipmentFront")), …});
//   subscriptions << positions.ObserveTabChanged().Subscribe([this](Position position) { Show(position); });

#pragma once

#include "engine/errors.h"
#include "ui/tabs/tab_button_group.h"

namespace ui {

template <class T>
class GeneralTabGroup {
 public:
  explicit GeneralTabGroup(TabButtonGroup& tabGroup) : tabGroup(tabGroup) {}

  TabNodePtr CreateTabNode(T type, std::string tabName, std::string tabIconName = {}) {
    auto node = std::make_shared<TabButtonGroupNode>(std::move(tabName), std::move(tabIconName));
    subscriptions << node->onSelect.Subscribe([this, type](auto) { selected = type; });
    return node;
  }

  // Also selects the first tab.
  void Setup(const std::vector<TabNodePtr>& nodes, const TabButtonView* original = nullptr) {
    if (nodes.empty()) throw engine::ArgumentError("Tab nodes is null or empty.", "nodes");
    tabGroup->Setup(nodes, original);
    SelectAt(0);
  }
  void SelectAt(size_t index) { tabGroup->SelectNode(index); }

  const T& Selected() const { return selected.Value(); }
  // Emits the current value, then its changes.
  rx::Observable<T> ObserveTabChanged() const { return selected; }

 private:
  engine::Weak<TabButtonGroup> tabGroup;
  rx::ReactiveProperty<T> selected;
  rx::CompositeDisposable subscriptions;
};

}  // namespace ui
