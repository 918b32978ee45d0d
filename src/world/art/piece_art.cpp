/*
 * Turns rows of JSON into a flat list of pieces, and such a list into mesh components or a flat
 * SVG drawing. ReadPieces and ReadStageProp accept different layouts but yield the same ArtPiece,
 * so MeshesOf and FlatPicture needn't know the source. Props, repetitions and mirror images are
 * resolved while reading, and the list holds only final positions. The y axis points up, and the
 * front view looks from the side of negative z.
 */
#include "world/art/piece_art.h"

#include <glm/common.hpp>
#include <glm/vec2.hpp>

#include "engine/text/format.h"
#include "engine/values/color_text.h"

namespace world {

// Needs an array of at least three numbers; further ones are ignored.
glm::vec3 Triple(const Json& numbers) {
  return {numbers[0].get<float>(), numbers[1].get<float>(), numbers[2].get<float>()};
}
// Rounds the numbers to four digits to keep the files small: a field has thousands of them.
Json TripleJson(const glm::vec3& value) {
  // Works in double so that the JSON text stays short: 0.123456 becomes 0.1235, while a float of
  // that value would be written with many more digits.
  const auto rounded = [](float number) { return std::round(double{number} * 1e4) / 1e4; };
  return {rounded(value.x), rounded(value.y), rounded(value.z)};
}

namespace {

// Reads pieces, and adds their repetitions and mirror images.
void AddPieces(std::vector<ArtPiece>& pieces, const Json& rows, const Json& props, const Json& paints) {
  for (const Json& row : rows) {
    const Json options = row.back().is_object() ? row.back() : Json::object();
    std::vector<ArtPiece> made;
    // The first entry is the name of a prop or else a shape, and a prop wins if both exist. Props
    // may contain props, as the recursion adds the position of each level, but a prop must not
    // contain itself.
    if (props.contains(row[0])) {
      AddPieces(made, props[row[0].get<std::string>()], props, paints);
      for (ArtPiece& piece : made) piece.position += Triple(row[1]);
    } else {
      // The values follow the order of ArtPiece's fields; `shade` keeps its default. An unknown
      // paint name throws.
      made.push_back({row[0], paints.at(row[3].get<std::string>()), Triple(row[1]), Triple(row[2]),
                      Triple(options.value("angles", Json{0, 0, 0})), options.value("taper", 1.f),
                      options.value("glow", false)});
    }
    for (const Json& repeat : options.value("repeat", Json::array())) {
      // A repeat is [total, offset], and the total includes the original. Two pieces with a total
      // of 3 become six: each new one copies the piece `count` places back, so the offsets add up.
      // A further repeat applies to the whole result, so totals of 3 and 2 give a grid.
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
      // A reflection in x keeps the turn about x and reverses those about y and z: angles (10, 20,
      // 30) become (10, -20, -30).
      piece.angles *= glm::vec3(1, -1, -1);
      pieces.push_back(piece);
    }
  }
}

Json PieceMesh(const std::vector<ArtPiece>& pieces, bool glows) {
  Json primitives = Json::array();
  for (const ArtPiece& piece : pieces) {
    if (piece.glows != glows) continue;
    // A paint that can't be parsed throws here.
    const engine::Color color = engine::ParseColor(piece.paint).value() * piece.shade;
    Json& primitive = primitives.emplace_back(Json{{"shape", piece.shape},
                                                   {"size", TripleJson(piece.size)},
                                                   {"position", TripleJson(piece.position)},
                                                   {"color", TripleJson({color.r, color.g, color.b})}});
    // Zero angles and a taper of 1 are left out, the same defaults that the readers above assume.
    if (piece.angles != glm::vec3(0)) primitive["angles"] = TripleJson(piece.angles);
    if (piece.taper != 1) primitive["taper"] = piece.taper;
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

std::vector<ArtPiece> ReadStageProp(const Json& prop, const Json& paints) {
  std::vector<ArtPiece> pieces;
  for (const Json& primitive : prop) {
    pieces.push_back({primitive["shape"], paints.at(primitive["paint"].get<std::string>()), Triple(primitive["size"]),
                      Triple(primitive["position"]), Triple(primitive.value("angles", Json{0, 0, 0})),
                      primitive.value("taper", 1.f), primitive.value("surface", "") == "lights"});
  }
  return pieces;
}

std::vector<Json> MeshesOf(const std::vector<ArtPiece>& pieces) {
  std::vector<Json> meshes;
  for (const bool glows : {false, true}) {
    // A kind without pieces gets no mesh, so an empty list gives an empty result.
    if (std::ranges::count(pieces, glows, &ArtPiece::glows) > 0) meshes.push_back(PieceMesh(pieces, glows));
  }
  return meshes;
}

std::string FlatPicture(std::vector<ArtPiece> pieces, bool isFromAbove, std::optional<glm::vec3> detail) {
  const auto flat = [isFromAbove](const glm::vec3& v) { return glm::vec2(v.x, isFromAbove ? v.z : v.y); };
  // Sorts from far to near, since later shapes cover earlier ones. Height counts from above, by
  // the top face; the front view goes by the face with the smallest z. The stable sort keeps the
  // listed order for ties.
  std::ranges::stable_sort(pieces, {}, [isFromAbove](const ArtPiece& piece) {
    return isFromAbove ? piece.position.y + piece.size.y / 2 : piece.size.z / 2 - piece.position.z;
  });
  // The third number of `detail` is a width, not a coordinate: (0, 1.2, 0.8) keeps x from -0.4 to
  // 0.4 and y from 0.8 to 1.6. Without it the reach of 1000 leaves ordinary models uncut.
  const glm::vec2 middle = detail.value_or(glm::vec3(0)), reach(detail ? detail->z / 2 : 1000);
  glm::vec2 least(1000), most(-1000);
  std::string shapes;
  for (const ArtPiece& piece : pieces) {
    // A piece tipped by exactly 90 degrees about x shows its x and z sizes to the front.
    const bool facesFront = piece.angles.x == 90;
    const glm::vec2 size = facesFront ? glm::vec2(piece.size.x, piece.size.z) : flat(piece.size);
    // The rasteriser can't clip, so pieces are cut here.
    const glm::vec2 from = glm::max(flat(piece.position) - size / 2.f, middle - reach),
                    to = glm::min(flat(piece.position) + size / 2.f, middle + reach);
    const glm::vec2 at = (from + to) / 2.f, half = (to - from) / 2.f;
    // Pieces wholly outside the detail end up with a negative size. They are skipped before they
    // can widen the frame.
    if (std::min(half.x, half.y) <= 0) continue;
    least = glm::min(least, from);
    most = glm::max(most, to);
    // A sphere is round from both sides and a box from neither; other shapes are round only when
    // seen along their axis.
    const bool isRound = piece.shape == "Sphere" || (piece.shape != "Box" && (isFromAbove || facesFront));
    // Half the width of the upper edge: 0 makes a cone a triangle, and a half width of 0.5 with a
    // taper of 0.6 gives 0.3.
    const float top = half.x * (piece.shape == "Cone" ? 0 : piece.taper);
    shapes += engine::Format("<g transform='translate({0:0.###} {1:0.###}) rotate({2:0.###})' fill='#{3}'>", at.x, at.y,
                             piece.angles.z, piece.paint);
    shapes += isRound
                  ? engine::Format("<ellipse rx='{0:0.###}' ry='{1:0.###}'/></g>", half.x, half.y)
                  : engine::Format("<path d='M-{0:0.###} -{1:0.###}H{0:0.###}L{2:0.###} {1:0.###}H-{2:0.###}z'/></g>",
                                   half.x, half.y, top);
  }
  const glm::vec2 extent = most - least;
  const glm::vec2 centre = (least + most) / 2.f;
  // The longer side sets the scale, with a margin. An extent of 2 by 1 gives a width of 2.5 and a
  // scale of 51.2, so the model spans 102.4 of the 128 units. The negative y scale below is needed
  // because SVG's y axis points down.
  const float width = std::max(extent.x, extent.y) * (detail ? 1.15f : 1.25f);
  return engine::Format(
      "<g transform='translate(64 64) scale({0:0.###} -{0:0.###}) translate({1:0.###} {2:0.###})'>{3}</g>", 128 / width,
      -centre.x, -centre.y, shapes);
}

}  // namespace world
