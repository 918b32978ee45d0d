// The world as a camera sees it: every model is a box as large as its mesh, shaded by how its sides are turned. A model
// without a mesh is a box of one unit that stands on its place.

#pragma once

#include <SDL2/SDL_render.h>

namespace engine {

class Camera;

// Fills the camera's part of the picture.
void DrawModels(SDL_Renderer& renderer, const Camera& camera);

}  // namespace engine
