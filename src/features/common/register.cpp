#include "features/common/register.h"

#include "engine/scene/build.h"
#include "features/common/rewards/bonus_tooltip_launcher.h"

namespace common {

void Register() { engine::RegisterComponents<BonusTooltipLauncher>(); }

}  // namespace common
