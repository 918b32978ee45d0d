#include "features/gvg/register.h"

namespace gvg {

void Register() {}

}  // namespace gvg
