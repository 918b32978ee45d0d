// Cameras see as much from top to bottom on every display, so a narrower one would cut off the sides.

#pragma once

namespace engine {

// Widens a field of view, in degrees, until a display of that aspect shows all that one of 16:9 does.
float FitFieldOfView(float degrees, float aspect);

}  // namespace engine
