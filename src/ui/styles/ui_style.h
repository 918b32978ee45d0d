// Named styles in a file. Each contains settings for an object's components:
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

  // Settings for missing components are ignored.
  void ApplyTo(engine::SceneObject& object) const;
};

struct UIStyleFile {
  std::string name;
  std::vector<UIStyle> styles;

  const UIStyle* Find(std::string_view category, std::string_view styleName) const;
};
using UIStyleFilePtr = std::shared_ptr<const UIStyleFile>;

// Reads the path of a style file; null if it doesn't exist.
void ReadValue(const engine::Layout& layout, UIStyleFilePtr& file);
UIStyleFilePtr ParseStyleFile(std::string name, std::string_view text);

// Applies a style to its object, by default when it is created. Other appliers on the object are applied again after
// it, so that the result doesn't depend on the order.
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
