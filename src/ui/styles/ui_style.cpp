#include "ui/styles/ui_style.h"

#include <algorithm>

#include "engine/io/resources.h"
#include "engine/log.h"
#include "engine/scene/build.h"
#include "engine/text/format.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout_pass.h"

namespace ui {

using engine::Layout;

void UIStyle::ApplyTo(engine::SceneObject& object) const {
  for (const Layout& settings : components) {
    for (engine::Component* const component : object.Components()) {
      if (engine::ClassName(typeid(*component)) == settings["@type"].Text())
        engine::ApplySettings(*component, settings);
    }
  }
  if (auto* const graphic = object.Get<engine::Graphic>()) graphic->SetVerticesDirty();
  engine::MarkForLayout(object);
}

const UIStyle* UIStyleFile::Find(std::string_view category, std::string_view styleName) const {
  const auto found = std::ranges::find_if(
      styles, [&](const UIStyle& style) { return style.category == category && style.name == styleName; });
  return found == styles.end() ? nullptr : &*found;
}

UIStyleFilePtr ParseStyleFile(std::string name, std::string_view text) {
  const auto file = std::make_shared<UIStyleFile>(UIStyleFile{std::move(name), {}});
  const Layout styles = Layout::Parse(text)["styles"];
  for (size_t i = 0; i < styles.Size(); ++i) {
    UIStyle& style = file->styles.emplace_back(UIStyle{styles[i]["category"].Text(), styles[i]["name"].Text(), {}});
    const Layout components = styles[i]["components"];
    for (size_t k = 0; k < components.Size(); ++k) style.components.push_back(components[k]);
  }
  return file;
}

void ReadValue(const Layout& layout, UIStyleFilePtr& file) {
  const auto asset = engine::LoadResource(layout.Text());
  file = asset ? ParseStyleFile(asset->name, asset->content) : nullptr;
}

void UIStyleApplier::SetStyle(UIStyleFilePtr styles, std::string styleCategory, std::string styleName) {
  file = std::move(styles);
  category = std::move(styleCategory);
  name = std::move(styleName);
}

void UIStyleApplier::Created() {
  if (applyAutomatically) Apply();
}

void UIStyleApplier::Apply() {
  if (!file.Get() || category->empty() || name->empty() || applying) return;
  const UIStyle* const style = file.Get()->Find(category.Get(), name.Get());
  if (!style) {
    engine::LogWarning(engine::Format("Style is not found. (File: {0}, Id: {1})", file.Get()->name,
                                      category.Get() + '/' + name.Get()));
    return;
  }
  applying = true;
  const rx::Guard done([this] { applying = false; });
  style->ApplyTo(Object());
  for (engine::Component* const other : Object().Components()) {
    if (auto* const applier = dynamic_cast<UIStyleApplier*>(other)) applier->Apply();
  }
}

}  // namespace ui
