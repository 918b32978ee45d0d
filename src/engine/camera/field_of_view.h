// Adjusts cameras to narrow displays, which would otherwise cut off the sides.

#pragma once

namespace engine {

// Increases a vertical field of view in degrees until a display of that aspect ratio is as wide as a 16:9 one.
float FitFieldOfView(float degrees, float aspect);

}  // namespace engine
