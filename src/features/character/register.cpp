#include "features/character/register.h"

namespace character {

void Register() {}

}  // namespace character
