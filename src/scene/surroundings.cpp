/*
 * Throws an error that names the unset function and where to set it.
 */
#include "scene/surroundings.h"

#include "engine/errors.h"

namespace scene {

void Surroundings::ThrowUnset(const char* function) {
  throw engine::InvalidOperation("Surroundings::" + std::string(function) + " isn't set; game::Start() sets it.");
}

}  // namespace scene
