#include "features/items/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"

namespace items {

void Register() {
  engine::Scenes::Register("blacksmith", [] { engine::Build<BlacksmithRootBehaviour>(); });
}

}  // namespace items
