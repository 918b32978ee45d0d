#include "engine/ui/dropdown.h"

#include <algorithm>

#include "engine/scene/instantiate.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"

namespace engine {
namespace {

// The list is above all other canvases, with an invisible area behind it that closes it when touched.
constexpr int kListOrder = 30000;

}  // namespace

Dropdown::Dropdown() = default;
Dropdown::~Dropdown() = default;

void Dropdown::SetOptions(std::vector<std::string> next) {
  options = std::move(next);
  SetValue(value);
  ShowChoice();
}

void Dropdown::SetValue(int next) {
  // Keep the value while there are no options, as they may be set later.
  next = std::max(0, options->empty() ? next : std::min(next, static_cast<int>(options->size()) - 1));
  if (next == value) return;
  value = next;
  ShowChoice();
  values.Tell(next);
}

rx::Observable<int> Dropdown::ObserveValue() const {
  return values.Observe<Dropdown>(*this, [](const Dropdown& dropdown) { return dropdown.Value(); });
}

void Dropdown::Enabled() {
  Selectable::Enabled();
  ShowChoice();
}

void Dropdown::Disabled() {
  Selectable::Disabled();
  Hide();
}

void Dropdown::ShowChoice() {
  const auto index = static_cast<size_t>(value);
  if (caption) caption->SetText(index < options->size() ? options.Get()[index] : "");
}

void Dropdown::OnPointerClick(PointerEvent&) {
  if (IsUsable()) Show();
}

SceneObject& Dropdown::CreateList(const ScrollArea& original) { return Instantiate(original, &Object()).Object(); }

Toggle& Dropdown::CreateItem(const Toggle& original, SceneObject& parent) { return Instantiate(original, &parent); }

void Dropdown::Show() {
  if (shown || !list || !item) return;
  AddBlocker();
  SceneObject& opened = CreateList(*list);
  opened.GetOrAdd<Canvas>().SetSortingOrder(kListOrder);
  shown = opened;
  AddItems(opened);
  opened.SetActive(true);
}

void Dropdown::AddItems(SceneObject& opened) {
  const auto* const area = opened.Get<ScrollArea>();
  RectTransform& content = area && area->Content() ? *area->Content() : RectTransform::Of(opened);
  float height = 0;
  for (size_t index = 0; index < options->size(); ++index) {
    Toggle& toggle = CreateItem(*item, content.Object());
    toggle.SetOn(static_cast<int>(index) == value);
    if (auto* const text = toggle.Object().GetInChildren<Text>()) text->SetText(options.Get()[index]);
    RectTransform& rect = RectTransform::Of(toggle.Object());
    const float rowHeight = rect.Size().y;
    rect.SetPlace({{0, 1}, {1, 1}, {0.5f, 1}, {0, -height}, {0, rowHeight}});
    height += rowHeight;
    toggle.Object().SetActive(true);
    // Touching the selected option turns its toggle off, which also counts as selecting it.
    toggle.Subscriptions() << toggle.ObserveOn().Skip(1).Subscribe([this, index](bool) {
      SetValue(static_cast<int>(index));
      Hide();
    });
  }
  content.SetPlace({{0, 1}, {1, 1}, {0.5f, 1}, {0, 0}, {0, height}});

  const RectTransform* const viewport = area ? area->Viewport() : nullptr;
  const float spare = viewport ? viewport->Size().y - height : 0;
  if (spare > 0) RectTransform::Of(opened).SetHeight(RectTransform::Of(opened).Size().y - spare);
}

void Dropdown::AddBlocker() {
  SceneObject& behind = SceneObject::Make("blocker");
  RectTransform::Of(behind).Fill();
  behind.Add<Canvas>().SetSortingOrder(kListOrder - 1);
  auto& button = behind.Add<Button>();
  button.TargetGraphic().SetColor(kClear);
  button.Subscriptions() << button.ObserveClick().Subscribe([this](auto) { Hide(); });
  blocker = behind;
}

void Dropdown::Hide() {
  if (shown) shown->Destroy();
  if (blocker) blocker->Destroy();
}

}  // namespace engine
