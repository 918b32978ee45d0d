#include "world/art/piece_art.h"

#include "engine/values/color_text.h"

namespace world {

glm::vec3 Triple(const Json& numbers) {
  return {numbers[0].get<float>(), numbers[1].get<float>(), numbers[2].get<float>()};
}
Json TripleJson(const glm::vec3& value) { return {value.x, value.y, value.z}; }

namespace {

// With their repetitions and mirror images.
void AddPieces(std::vector<ArtPiece>& pieces, const Json& rows, const Json& props, const Json& paints) {
  for (const Json& row : rows) {
    const Json options = row.back().is_object() ? row.back() : Json::object();
    std::vector<ArtPiece> made;
    if (props.contains(row[0])) {
      AddPieces(made, props[row[0].get<std::string>()], props, paints);
      for (ArtPiece& piece : made) piece.position += Triple(row[1]);
    } else {
      made.push_back({row[0], paints.at(row[3].get<std::string>()), Triple(row[1]), Triple(row[2]),
                      Triple(options.value("angles", Json{0, 0, 0})), options.value("taper", 1.f),
                      options.value("glow", false)});
    }
    for (const Json& repeat : options.value("repeat", Json::array())) {
      const size_t count = made.size();
      for (size_t i = count; i < count * repeat[0].get<size_t>(); ++i) {
        made.push_back(made[i - count]);
        made.back().position += Triple(repeat[1]);
      }
    }
    for (ArtPiece piece : made) {
      pieces.push_back(piece);
      if (!options.value("mirror", false)) continue;
      piece.position.x *= -1;
      piece.angles *= glm::vec3(1, -1, -1);
      pieces.push_back(piece);
    }
  }
}

Json PieceMesh(const std::vector<ArtPiece>& pieces, bool glows) {
  Json primitives = Json::array();
  for (const ArtPiece& piece : pieces) {
    if (piece.glows != glows) continue;
    const engine::Color color = engine::ParseColor(piece.paint).value();
    primitives.push_back({{"shape", piece.shape},
                          {"size", TripleJson(piece.size)},
                          {"position", TripleJson(piece.position)},
                          {"angles", TripleJson(piece.angles)},
                          {"taper", piece.taper},
                          {"color", {color.r, color.g, color.b}}});
  }
  const Json material{{"name", "pieces"}, {"shader", glows ? "Unlit" : "Lit"}};
  return {{"@name", glows ? "lights" : "body"},
          {"@type", "MeshRenderer"},
          {"materials", Json::array({material})},
          {"mesh", {{"primitives", primitives}}}};
}

}  // namespace

std::vector<ArtPiece> ReadPieces(const Json& rows, const Json& props, const Json& paints) {
  std::vector<ArtPiece> pieces;
  AddPieces(pieces, rows, props, paints);
  return pieces;
}

std::vector<Json> MeshesOf(const std::vector<ArtPiece>& pieces) {
  std::vector<Json> meshes;
  for (const bool glows : {false, true}) {
    if (std::ranges::count(pieces, glows, &ArtPiece::glows) > 0) meshes.push_back(PieceMesh(pieces, glows));
  }
  return meshes;
}

}  // namespace world
