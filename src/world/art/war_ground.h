// The ground of the war field and its picture on the map, from "ground" in data/world/art/war.json and the map that the
// war server uses. Everything has a twin, turned about the middle of the field.

#pragma once

#include <glm/vec2.hpp>

#include "engine/random/random.h"
#include "world/art/piece_art.h"
#include "world/war/sample_map.h"

namespace pmaster {
class All;
}

namespace world {

class WarGround {
 public:
  // The master data has the places of the buildings, which stay free of plants.
  WarGround(ArtCatalogue& art, const pmaster::All& tables);

  // Returns one mesh for each part of the field, so that only those near the camera are drawn. Their origin is the
  // middle of the field.
  std::vector<Json> Meshes() const;
  std::string MapSvg() const;

 private:
  struct Placing {
    glm::vec3 at;
    float turn = 0, scale = 1, shade = 1;
  };
  using Pieces = std::vector<ArtPiece>;

  std::string Paint(const Json& name) const { return ground["paints"].at(name.get<std::string>()); }
  void KeepFree(glm::vec2 middle, float radius);
  bool IsFree(glm::vec2 place) const;
  void Add(ArtPiece piece);
  void AddDisc(const glm::vec3& middle, float radius, const std::string& paint);
  void Place(const std::string& prop, const Pieces& pieces, const Placing& placing);

  void AddLandmark(const std::string& prop, glm::vec2 place, float turn);
  void AddRegions();
  void AddLane(const Json& lane, WarLine line, float width);
  void Scatter();
  Pieces PropPieces(const std::string& name, const Json& region) const;

  const Json &file, &ground, &stageProps;
  const std::vector<uint8_t> map;
  std::vector<bool> isFree;  // by cell
  Pieces pieces;
  std::map<std::string, std::string> marks;  // what is drawn on the map for each prop
  std::string laneMarks;
  engine::Random random{1};  // the same field each time
};

}  // namespace world
