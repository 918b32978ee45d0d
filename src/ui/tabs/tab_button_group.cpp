#include "ui/tabs/tab_button_group.h"

#include <algorithm>

#include "engine/scene/instantiate.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "ui/tabs/tab_button_view.h"

namespace ui {
namespace {

// Scrolls just far enough to show the tab.
void BringIntoView(engine::ScrollArea& area, TabButtonView& tab) {
  engine::LayoutNow(area.Object());
  const engine::RectTransform& viewport = area.Viewport() ? *area.Viewport() : area.Rectangle();
  const auto view = viewport.WorldCorners(), all = area.Content()->WorldCorners(),
             place = engine::RectTransform::Of(tab.Object()).WorldCorners();
  const float hidden = (all[2].y - all[0].y) - (view[2].y - view[0].y);
  if (hidden <= 0) return;
  const float missing = std::max(view[0].y - place[0].y, 0.f) - std::max(place[2].y - view[2].y, 0.f);
  area.SetVerticalPosition(area.NormalizedPosition().y - missing / hidden);
}

}  // namespace

TabButtonGroup::TabButtonGroup() = default;
TabButtonGroup::~TabButtonGroup() = default;

void TabButtonGroup::Setup(const std::vector<TabNodePtr>& next, const TabButtonView* original) {
  Clear();
  for (const auto& node : next) AddNode(node, original);
}

void TabButtonGroup::AddNode(const TabNodePtr& node, const TabButtonView* original) {
  auto& view = engine::Instantiate(original ? *original : *tabPrefab, tabContainer.Get());
  view.Object().SetName(node->tabName.Value());
  view.SetTabIcon(node->tabIconName);
  view.Select(false);
  nodes.push_back({node, view});
  view.Subscriptions() << node->tabName.Subscribe([&view](const std::string& name) { view.SetTabName(name); })
                       << node->quantity.Subscribe([&view](uint32_t quantity) { view.SetQuantity(quantity); })
                       << node->isShowBadge.Subscribe([&view](bool isShown) { view.SetShowBadge(isShown); })
                       << view.ObserveClick().Subscribe([this, &view, node](auto) {
                            if (currentNode != &view) Select({node, view});
                          });
}

void TabButtonGroup::Clear() {
  for (const auto& node : nodes) {
    if (node.view) node.view->Object().Destroy();
  }
  nodes.clear();
  currentNode = nullptr;
}

void TabButtonGroup::SelectNode(const TabNodePtr& node, bool enableAction) {
  const auto found = std::ranges::find(nodes, node, &ButtonNode::data);
  if (found != nodes.end()) SelectNode(size_t(found - nodes.begin()), enableAction);
}

void TabButtonGroup::SelectNode(size_t index, bool enableAction) {
  if (index >= nodes.size()) return;
  if (auto* const area = Object().GetInParents<engine::ScrollArea>()) BringIntoView(*area, *nodes[index].view);
  Select(ButtonNode(nodes[index]), enableAction);
}

TabButtonView* TabButtonGroup::FindView(const TabNodePtr& node) const {
  const auto found = std::ranges::find(nodes, node, &ButtonNode::data);
  return found == nodes.end() ? nullptr : found->view.Get();
}

// Notify observers last, as they may set up other tabs.
void TabButtonGroup::Select(const ButtonNode& chosen, bool enableAction) {
  if (currentNode != chosen.view) {
    if (currentNode) currentNode->Select(false);
    chosen.view->Select(true);
    currentNode = chosen.view;
  }
  if (enableAction) chosen.data->onSelect.OnNext({});
}

}  // namespace ui
