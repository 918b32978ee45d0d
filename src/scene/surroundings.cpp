#include "scene/surroundings.h"

namespace scene {

Surroundings& ClientSurroundings() {
  static Surroundings surroundings;
  return surroundings;
}

}  // namespace scene
