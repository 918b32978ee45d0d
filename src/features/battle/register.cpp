#include "features/battle/register.h"

namespace battle {

void Register() {}

}  // namespace battle
