#include "features/items/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/inventory/screen/character_top_root_behaviour.h"

namespace items {

void Register() {
  engine::Scenes::Register("blacksmith", [] { engine::Build<BlacksmithRootBehaviour>(); });
  engine::Scenes::Register("character_top", [] { engine::Build<CharacterTopRootBehaviour>(); });
}

}  // namespace items
