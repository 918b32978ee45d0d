#include "ui/lists/element_template.h"

#include "engine/scene/build.h"
#include "engine/scene/scene_world.h"

namespace ui {

ElementTemplate::~ElementTemplate() {
  if (made) made->Destroy();
}

void ElementTemplate::MakeByDefault(engine::Kind& kind) {
  if (Get()) return;
  auto& view = static_cast<engine::Component&>(engine::Build(kind, {&engine::SceneWorld::Current().Shelf()}));
  made = view.Object();
  *static_cast<Template*>(this) = view;
}

}  // namespace ui
