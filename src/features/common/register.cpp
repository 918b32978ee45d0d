#include "features/common/register.h"

namespace common {

void Register() {}

}  // namespace common
