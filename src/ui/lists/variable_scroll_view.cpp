#include "ui/lists/variable_scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/callback_list.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/instantiate.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"

namespace ui {
namespace {

using engine::RectTransform;

}  // namespace

VariableScrollView::VariableScrollView() = default;
VariableScrollView::~VariableScrollView() = default;

engine::ScrollArea& VariableScrollView::Area() const { return *scrollRect; }

rx::Observable<float> VariableScrollView::ObserveScroll() const {
  return scrollRect->ObserveScroll().Where([this](auto) { return !items.empty(); }).Select([this](glm::vec2 position) {
    return position[Along()];
  });
}

void VariableScrollView::Created() {
  const bool isVertical = direction == engine::Axis::Vertical;
  scrollRect->SetDirections(!isVertical, isVertical);
  scrollRect->SetElastic(true);  // pulling beyond an end requests more items
  subscriptions << scrollRect->ObserveScroll().Subscribe([this](auto) {
    PlaceContent();
    if (FindCurrentIndex() != currentIndex) ShowItems();
  });
  // Measure new elements at the end of the frame, after their layout.
  subscriptions << engine::FrameLoop::Current().Every(engine::Phase::EndOfFrame, [this] { MeasureItems(); });
}

// ---- The list.

void VariableScrollView::Insert(size_t index, size_t count, bool holdPosition) {
  index = std::min(index, items.size());
  std::vector<Item> more(count);
  for (Item& item : more) item = {++lastId, defaultSize};
  items.insert(items.begin() + static_cast<ptrdiff_t>(index), more.begin(), more.end());
  const float position = Position();
  AddUp();
  if (holdPosition) MovePosition(position + static_cast<float>(count) * (defaultSize + spacing));
  ShowItems();
}

void VariableScrollView::Remove(size_t index) {
  items.erase(items.begin() + static_cast<ptrdiff_t>(index));
  AddUp();
  ShowItems();
}

void VariableScrollView::Clear() {
  items.clear();
  AddUp();
  MovePosition(0);
  ShowItems();
}

// ---- Positions.

// Items are ordered to the right or downwards, or in the opposite direction in a reversed list.
float VariableScrollView::Growth() const { return (direction == engine::Axis::Horizontal) != isReverse ? 1 : -1; }

float VariableScrollView::Room() const {
  const RectTransform* const viewport = scrollRect->Viewport();
  return (viewport ? *viewport : scrollRect->Rectangle()).Size()[Along()];
}

float VariableScrollView::GetPositionAt(size_t index) const {
  return index == 0 || ends.empty() ? 0 : ends[std::min(index, ends.size()) - 1] + spacing;
}

float VariableScrollView::Position() const { return -Growth() * scrollRect->Content()->AnchoredPosition()[Along()]; }

void VariableScrollView::MovePosition(float position) {
  const float hidden = ends.empty() ? 0 : ends.back() - Room();
  glm::vec2 place = scrollRect->Content()->AnchoredPosition();
  place[Along()] = -Growth() * std::clamp(position, 0.f, std::max(0.f, hidden));
  scrollRect->Content()->SetAnchoredPosition(place);
  if (FindCurrentIndex() != currentIndex) ShowItems();
}

void VariableScrollView::AddUp() {
  ends.clear();
  float end = -spacing;
  for (const Item& item : items) ends.push_back(end += spacing + item.size);
  PlaceContent();
}

// The content is anchored where the first item is, and at least as large as the view, so that short lists stay there.
void VariableScrollView::PlaceContent() {
  engine::RectPlace place = scrollRect->Content()->Place();
  const float begin = Growth() > 0 ? 0 : 1;
  place.anchorMin = {0, 0};
  place.anchorMax = {1, 1};
  place.sizeDelta = {0, 0};
  place.anchorMin[Along()] = place.anchorMax[Along()] = place.pivot[Along()] = begin;
  place.sizeDelta[Along()] = std::max(Room(), ends.empty() ? 0 : ends.back());
  scrollRect->Content()->SetPlace(place);
}

// ---- Elements.

// Returns the last item that ends above the view: one more than is visible, as the list may move before the next frame.
size_t VariableScrollView::FindCurrentIndex() const {
  const auto seen = std::ranges::upper_bound(ends, Position());
  return static_cast<size_t>(std::max<ptrdiff_t>(0, seen - ends.begin() - 1));
}

void VariableScrollView::MakeElements() {
  while (element.Get() && elements.size() < static_cast<size_t>(std::max(1, instantiatedCount.Get())))
    elements.push_back({engine::Instantiate(*element, &scrollRect->Content()->Object()).Object()});
}

void VariableScrollView::ShowItems() {
  MakeElements();
  currentIndex = FindCurrentIndex();
  // Items that stay visible keep their elements.
  for (size_t i = 0; i < elements.size(); ++i) {
    const size_t index = currentIndex + i;
    Element& shown = elements[index % elements.size()];
    shown.object->SetActive(index < items.size());
    if (index >= items.size()) continue;

    RectTransform& rect = RectTransform::Of(*shown.object);
    engine::RectPlace place = rect.Place();
    const int across = 1 - Along();
    place.anchorMin[across] = 0;
    place.anchorMax[across] = 1;
    place.sizeDelta[across] = 0;
    place.anchorMin[Along()] = place.anchorMax[Along()] = place.pivot[Along()] = Growth() > 0 ? 0 : 1;
    place.anchoredPosition[Along()] = Growth() * GetPositionAt(index);
    rect.SetPlace(place);

    shown.index = index;
    if (std::exchange(shown.item, items[index].id) == items[index].id || !updateData) continue;
    engine::RunContained([&] { updateData(*shown.object, index); });
  }
}

void VariableScrollView::MeasureItems() {
  if (!IsActiveAndEnabled()) return;
  bool changed = false;
  for (const Element& shown : elements) {
    if (!shown.object->IsActive() || shown.index >= items.size()) continue;
    float& size = items[shown.index].size;
    const float measured = RectTransform::Of(*shown.object).Size()[Along()];
    if (std::abs(measured - size) <= 1e-6f * std::max(measured, size)) continue;
    size = measured;
    changed = true;
  }
  if (!changed) return;
  // Keep the visible items in place.
  const float position = Position();
  const auto read = static_cast<size_t>(std::ranges::upper_bound(ends, position) - ends.begin());
  const float hidden = position - GetPositionAt(read);
  AddUp();
  MovePosition(GetPositionAt(read) + hidden);
  ShowItems();
}

}  // namespace ui
