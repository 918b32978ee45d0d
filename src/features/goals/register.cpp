#include "features/goals/register.h"

namespace goals {

void Register() {}

}  // namespace goals
