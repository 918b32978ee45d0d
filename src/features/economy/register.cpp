#include "features/economy/register.h"

namespace economy {

void Register() {}

}  // namespace economy
