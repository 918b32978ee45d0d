// Reads the models of rooms.json and war.json, which consist of simple shapes, the pieces.

#pragma once

#include <glm/vec3.hpp>
#include <optional>

#include "world/art/art_catalogue.h"

namespace world {

struct ArtPiece {
  std::string shape, paint;  // hexadecimal digits
  glm::vec3 size, position, angles;
  float taper;
  bool glows;
  float shade = 1;
};

// Each row is [shape, size, position, paint, options] or [prop, position, options]; rooms.json says more.
std::vector<ArtPiece> ReadPieces(const Json& rows, const Json& props, const Json& paints);
// A prop of stages.json.
std::vector<ArtPiece> ReadStageProp(const Json& prop, const Json& paints);
// One mesh for the pieces that are lit and one for those that glow.
std::vector<Json> MeshesOf(const std::vector<ArtPiece>& pieces);

// Draws the pieces as a flat SVG of 128 by 128 units: from the front, or from above for floors and rugs. `detail`
// limits it to a part, by its middle and width, at whose edges upright boxes are cut.
std::string FlatPicture(std::vector<ArtPiece> pieces, bool isFromAbove = false, std::optional<glm::vec3> detail = {});

glm::vec3 Triple(const Json& numbers);
Json TripleJson(const glm::vec3& value);

}  // namespace world
