#include "engine/sound/movie_surface.h"

#include "engine/graphics/image_file.h"

namespace engine {

void MovieSurface::LateUpdate() {
  if (!player.Info() || player.Info()->still == shownStill) return;
  shownStill = player.Info()->still;
  SetTexture(shownStill.empty() ? nullptr : LoadTexture(shownStill));
}

}  // namespace engine
