#include "ui/controls/dropdown_view.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "scene/back_key_event.h"
#include "ui/sounds/control_sounds.h"

namespace ui {

float ScrollToCenter(int index, float itemHeight, float viewportHeight, float contentHeight) {
  const float centered = itemHeight * static_cast<float>(index) - (viewportHeight - itemHeight) / 2;
  return std::clamp(centered, 0.f, std::max(0.f, contentHeight - viewportHeight));
}

void DropdownView::Created() {
  Dropdown::Created();
  std::vector<std::string> texts;
  for (const std::string& term : listLocalizeKey.Get()) texts.push_back(app::Term(term));
  if (!texts.empty()) SetOptions(std::move(texts));
  subscriptions << ObserveValue().Skip(1).Subscribe([this](int index) {
    if (IsShown()) Play(SoundEffect::Select);
    selected.OnNext(index);
  });
}

void DropdownView::Update() {
  for (const auto mark : onObjects) mark->SetActive(IsShown());
  for (const auto mark : offObjects) mark->SetActive(!IsShown());
}

void DropdownView::Open() {
  Show();
  CenterChoice();
}

void DropdownView::OnPointerClick(engine::PointerEvent& event) {
  Dropdown::OnPointerClick(event);
  CenterChoice();
}

engine::SceneObject& DropdownView::CreateList(const engine::ScrollArea& original) {
  engine::SceneObject& created = Dropdown::CreateList(original);
  openList = created.Get<engine::ScrollArea>();
  created.Subscriptions() << scene::BackKeyEvent::PushEventListenerOnBackKeyClicked([this] { Hide(); });
  return created;
}

void DropdownView::CenterChoice() {
  if (!openList || !openList->Viewport() || Options().empty()) return;
  engine::LayoutNow(openList->Object());
  engine::RectTransform& content = *openList->Content();
  const float height = content.Size().y, itemHeight = height / static_cast<float>(Options().size());
  const float scrolled = ScrollToCenter(Value(), itemHeight, openList->Viewport()->Size().y, height);
  content.SetAnchoredPosition({content.AnchoredPosition().x, scrolled});
}

}  // namespace ui
