// Sample models made of pieces, as rooms.json and war.json list them.

#pragma once

#include <glm/vec3.hpp>

#include "world/art/art_catalogue.h"

namespace world {

struct ArtPiece {
  std::string shape, paint;  // hexadecimal digits
  glm::vec3 size, position, angles;
  float taper;
  bool glows;
};

// Each row is [shape, size, position, paint, options] or [prop, position, options]; rooms.json says more.
std::vector<ArtPiece> ReadPieces(const Json& rows, const Json& props, const Json& paints);
// One mesh for the pieces that are lit and one for those that glow.
std::vector<Json> MeshesOf(const std::vector<ArtPiece>& pieces);

glm::vec3 Triple(const Json& numbers);
Json TripleJson(const glm::vec3& value);

}  // namespace world
