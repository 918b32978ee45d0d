#include "ui/resident_view.h"

#include <map>

#include "engine/loop/per_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_world.h"
#include "ui/layout_components.h"

namespace ui {
namespace {

using Views = std::map<const engine::Kind*, engine::Weak<engine::Component>>;

}  // namespace

engine::Component& ResidentView(engine::Kind& kind) {
  auto& view = engine::PerLoop<Views>()[&kind];
  if (!view) {
    RegisterLayoutComponents();
    const engine::BuildOptions options{.parent = &engine::SceneWorld::Current().Shelf()};
    view = static_cast<engine::Component&>(engine::Build(kind, options));
  }
  return *view;
}

}  // namespace ui
