#include "features/guild/register.h"

namespace guild {

void Register() {}

}  // namespace guild
