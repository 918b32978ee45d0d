#include "features/dungeons/register.h"

namespace dungeons {

void Register() {}

}  // namespace dungeons
