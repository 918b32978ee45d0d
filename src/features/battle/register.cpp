#include "features/battle/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/battle/entry/stage_select/stage_select_root.h"

namespace battle {

void Register() {
  engine::Scenes::Register("battle_select", [] { engine::Build<StageSelectRoot>(); });
}

}  // namespace battle
