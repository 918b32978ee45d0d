// A picture or text that is initially shown or hidden by the layout, and later by code.

#pragma once

#include "engine/scene/component.h"
#include "ui/visibility/visibility.h"

namespace engine {
class Graphic;
}

namespace ui {

class SimpleGraphic : public engine::Component {
 public:
  SimpleGraphic();
  ~SimpleGraphic() override;
  void Show() { visibility->Show(); }
  void Hide() { visibility->Hide(); }

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Graphic> graphic{this, "graphic", engine::OnSelf, engine::Optional};
  engine::Nested<Visibility> visibility{this, "visibility"};
};

}  // namespace ui
