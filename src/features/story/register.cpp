#include "features/story/register.h"

namespace story {

void Register() {}

}  // namespace story
