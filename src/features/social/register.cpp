#include "features/social/register.h"

namespace social {

void Register() {}

}  // namespace social
