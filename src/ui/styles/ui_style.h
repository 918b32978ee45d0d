// Named looks, kept in one place: a style says how the components of an object are set.
//
//   { "styles": [ { "category": "Text", "name": "Title", "components": [ { "@type": "Text", "style": { "size": 32 } } ]
//   } ] }

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace ui {

struct UIStyle {
  std::string category, name;
  std::vector<engine::Layout> components;

  // Components that the object lacks are passed over.
  void ApplyTo(engine::SceneObject& object) const;
};

struct UIStyleFile {
  std::string name;
  std::vector<UIStyle> styles;

  const UIStyle* Find(std::string_view category, std::string_view styleName) const;
};
using UIStyleFilePtr = std::shared_ptr<const UIStyleFile>;

// Layouts name the resource; none if there is no such file.
void ReadValue(const engine::Layout& layout, UIStyleFilePtr& file);
UIStyleFilePtr ParseStyleFile(std::string name, std::string_view text);

// Gives its object a style, when it is created unless told otherwise, or when asked. The other appliers of the object
// follow, so that together they always look the same.
class UIStyleApplier : public engine::Component {
 public:
  void SetStyle(UIStyleFilePtr styles, std::string styleCategory, std::string styleName);
  void Apply();

 protected:
  void Created() override;

 private:
  engine::Setting<UIStyleFilePtr> file{this, "file"};
  engine::Setting<std::string> category{this, "category"}, name{this, "name"};
  engine::Setting<bool> applyAutomatically{this, "applyAutomatically", true};
  bool applying = false;
};

}  // namespace ui
