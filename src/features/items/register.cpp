#include "features/items/register.h"

namespace items {

void Register() {}

}  // namespace items
