#include "features/character/register.h"

#include "app/login/observation.h"
#include "features/character/stats/rules/observable_parameter.h"

namespace character {

void Register() { app::Observation::observePower = ObservePlayerPower; }

}  // namespace character
