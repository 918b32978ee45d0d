/*
 * Builds meshes from primitives. Each shape is first made in a unit cube around the origin: flat
 * ones from squares, round ones by turning a profile around y. AddPrimitive() then tapers, scales,
 * turns and moves the new vertices. Face, colour and bone are set by growing their lists to the
 * vertex count, which leaves earlier entries alone, so each primitive must be finished before the
 * next one starts.
 */
#include "engine/graphics/primitives.h"

#include <glm/gtc/matrix_transform.hpp>
#include <numbers>

#include "engine/errors.h"
#include "engine/scene/transform.h"
#include "engine/ui/layout_values.h"

namespace engine {
namespace {

constexpr float kHalfTurn = std::numbers::pi_v<float>;
// The numbers of sides of round shapes. A few ones would be seen as corners on wide rings and platforms, and on the
// shields and helmets of figures, to which cameras come close.
constexpr int kSegments = 14, kFigureSegments = 24, kWideSegments = 48;
constexpr float kWide = 2.5f, kWideOnFigure = 0.45f;

// A point of a profile that is rotated around the y axis; x is the distance from the axis.
struct ProfilePoint {
  glm::vec2 position, normal;
};
using Profile = std::vector<ProfilePoint>;

// Adds steps + 1 points of an ellipse. Angles are in half turns from the x axis: -0.5 is the
// bottom, 0 the outside and 0.5 the top. The normal divides by the radii, so neither may be 0; the
// callers clamp theirs.
void AddArc(Profile& profile, glm::vec2 centre, glm::vec2 radii, float from, float to, int steps) {
  for (int step = 0; step <= steps; ++step) {
    const float angle = glm::mix(from, to, float(step) / float(steps)) * kHalfTurn;
    const glm::vec2 way(std::cos(angle), std::sin(angle));
    profile.push_back({centre + way * radii, glm::normalize(way / radii)});
  }
}

bool IsDisc(const Primitive& primitive) { return primitive.shape == PrimitiveShape::Cylinder && primitive.size.y == 0; }

// Returns a round shape's profile from bottom to top, within the unit cube.
Profile ProfileOf(const Primitive& primitive) {
  Profile profile;
  switch (primitive.shape) {
    case PrimitiveShape::Sphere:
      AddArc(profile, {0, 0}, {0.5f, 0.5f}, -0.5f, 0.5f, 10);
      return profile;
    case PrimitiveShape::Capsule: {
      // The share of the height that one cap takes, chosen so that caps are round after scaling. A
      // size of 1 x 4 gives 0.125, which is 0.5 of the height 4 and equals the radius. From a
      // width equal to the height on, the caps meet in the middle without a straight wall.
      const float cap = std::clamp(primitive.size.x / std::max(primitive.size.y, 1e-4f) / 2, 0.01f, 0.5f);
      AddArc(profile, {0, cap - 0.5f}, {0.5f, cap}, -0.5f, 0, 3);
      AddArc(profile, {0, 0.5f - cap}, {0.5f, cap}, 0, 0.5f, 3);
      return profile;
    }
    case PrimitiveShape::Torus: {
      // The tube's radius as a share of the width: a ring 4 wide and 1 high gets 0.125, or 0.5
      // after scaling, just like half its height. At the limit of 0.25 the hole closes, as the
      // inner edge reaches the axis.
      const float tube = std::clamp(primitive.size.y / std::max(primitive.size.x, 1e-4f) / 2, 0.005f, 0.25f);
      AddArc(profile, {0.5f - tube, 0}, {tube, 0.5f}, -1, 1, 8);
      return profile;
    }
    default:
      // A cylinder without height gets only the face that looks up, as its bottom and top would
      // lie in the same place.
      if (IsDisc(primitive)) return {{{0.5f, 0.5f}, {0, 1}}, {{0, 0.5f}, {0, 1}}};
      // Edges appear twice, with the normal of either side, so that light doesn't blend across
      // them. AddLathe() puts no faces between points at the same place.
      return {{{0, -0.5f}, {0, -1}},  {{0.5f, -0.5f}, {0, -1}}, {{0.5f, -0.5f}, {1, 0}},
              {{0.5f, 0.5f}, {1, 0}}, {{0.5f, 0.5f}, {0, 1}},   {{0, 0.5f}, {0, 1}}};
  }
}

int SegmentsOf(const Primitive& primitive) {
  const bool isFlat = primitive.shape == PrimitiveShape::Torus || primitive.shape == PrimitiveShape::Cylinder;
  if (isFlat && primitive.size.x > kWide) return kWideSegments;
  // A shield 0.6 wide gets 24 sides with a bone and 14 without.
  return !primitive.bone.empty() && primitive.size.x > kWideOnFigure ? kFigureSegments : kSegments;
}

// Must match what AddUnitShape() adds. Each ring has one vertex more than sides, since both ends
// of the texture meet at the seam. A small sphere has 11 rings of 15, or 165 vertices.
size_t CountVertices(const Primitive& primitive) {
  if (primitive.shape == PrimitiveShape::Quad) return 4;
  return primitive.shape == PrimitiveShape::Box ? 24 : ProfileOf(primitive).size() * size_t(SegmentsOf(primitive) + 1);
}

// Reserve memory first, as stages have tens of thousands of vertices.
void ReserveVertices(Mesh& mesh, const std::vector<Primitive>& primitives, bool hasBones) {
  size_t count = 0;
  for (const Primitive& primitive : primitives) count += CountVertices(primitive);
  mesh.vertices.reserve(count);
  mesh.normals.reserve(count);
  mesh.uv[0].reserve(count);
  mesh.uv[1].reserve(count);
  mesh.colors.reserve(count);
  // Fits quads and boxes, with 6 corners for every 4 vertices. Round shapes need more, for which
  // the list grows.
  mesh.triangles.reserve(count * 3 / 2);
  if (hasBones) mesh.boneWeights.reserve(count);
}

void AddVertex(Mesh& mesh, glm::vec3 position, glm::vec3 normal, glm::vec2 uv) {
  mesh.vertices.push_back(position);
  mesh.normals.push_back(normal);
  mesh.uv[0].push_back(uv);
}

// Takes the corners as seen from outside.
void AddFace(Mesh& mesh, int lowLeft, int highLeft, int highRight, int lowRight) {
  for (const int corner : {lowLeft, highLeft, highRight, highRight, lowRight, lowLeft})
    mesh.triangles.push_back(corner);
}

// The texture's seam is at -z, so that its middle faces forward.
void AddLathe(Mesh& mesh, const Profile& profile, int segments) {
  for (size_t ring = 0; ring < profile.size(); ++ring) {
    const auto& [position, normal] = profile[ring];
    // A ring at the same place as the one before only starts a new normal.
    const bool joins = ring > 0 && position != profile[ring - 1].position;
    for (int segment = 0; segment <= segments; ++segment) {
      const float u = float(segment) / float(segments), x = std::sin(2 * kHalfTurn * u),
                  z = -std::cos(2 * kHalfTurn * u);
      // The same column one ring earlier: with 14 segments, vertex 20 lies above vertex 5.
      const int here = int(mesh.vertices.size()), below = here - segments - 1;
      AddVertex(mesh, {x * position.x, position.y, z * position.x}, {x * normal.x, normal.y, z * normal.x},
                {u, position.y + 0.5f});
      if (joins && segment > 0) AddFace(mesh, below - 1, here - 1, here, below);
    }
  }
}

void AddSquare(Mesh& mesh, glm::vec3 normal, float distance) {
  // Faces along y take z as up, because the cross product with a parallel vector would be zero.
  // For the normal -z, right is +x.
  const glm::vec3 up = normal.y == 0 ? glm::vec3(0, 1, 0) : glm::vec3(0, 0, 1), right = glm::cross(normal, up);
  const int first = int(mesh.vertices.size());
  for (const glm::vec2 uv : {glm::vec2(0, 0), {0, 1}, {1, 1}, {1, 0}})
    AddVertex(mesh, normal * distance + right * (uv.x - 0.5f) + up * (uv.y - 0.5f), normal, uv);
  AddFace(mesh, first, first + 1, first + 2, first + 3);
}

void AddUnitShape(Mesh& mesh, const Primitive& primitive) {
  if (primitive.shape == PrimitiveShape::Quad) return AddSquare(mesh, {0, 0, -1}, 0);
  if (primitive.shape != PrimitiveShape::Box) return AddLathe(mesh, ProfileOf(primitive), SegmentsOf(primitive));
  for (const glm::vec3 normal : {glm::vec3(1, 0, 0), {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}})
    AddSquare(mesh, normal, 0.5f);
}

void AddPrimitive(Mesh& mesh, const Primitive& primitive) {
  const size_t first = mesh.vertices.size();
  AddUnitShape(mesh, primitive);
  // A cone is a cylinder profile that narrows to a point, whatever its own taper says.
  const float taper = primitive.shape == PrimitiveShape::Cone ? 0 : primitive.taper;
  // Negative sizes count as positive, and the minimum keeps the division of the normals below from
  // dividing by zero.
  const glm::vec3 size = glm::max(glm::abs(primitive.size), 1e-4f);
  const glm::quat rotation = RotationFromAngles(primitive.angles);
  for (size_t i = first; i < mesh.vertices.size(); ++i) {
    glm::vec3 &vertex = mesh.vertices[i], &normal = mesh.normals[i];
    // 1 at the bottom and `taper` at the top: a taper of 0.5 gives 0.75 halfway up. The minimum
    // keeps the normals at a cone's tip from vanishing.
    const float width = std::max(glm::mix(1.f, taper, vertex.y + 0.5f), 1e-3f);
    // Tilts the normal by the slope of the side, and needs the vertex before it is tapered. On a
    // cone's side, x = 0.5 and the normal (1, 0) give (1, 0.5).
    normal.y = normal.y * width + (1 - taper) * (normal.x * vertex.x + normal.z * vertex.z);
    // Normals are divided by the size, where vertices are multiplied, to stay perpendicular to
    // stretched surfaces.
    normal = rotation * glm::normalize(normal / size);
    vertex = primitive.position + rotation * (vertex * glm::vec3(width, 1, width) * size);
    mesh.uv[0][i] = primitive.uv.Min() + primitive.uv.Size() * mesh.uv[0][i];
  }
  // Only the vertices of this primitive are new here, so only they get its face and colour.
  mesh.uv[1].resize(mesh.vertices.size(), {float(primitive.face), 0});
  mesh.colors.resize(mesh.vertices.size(), primitive.color.ToBytes());
}

int BoneIndex(const std::vector<RestBone>& bones, const std::string& name) {
  // No name means the first bone, which is also fine for a mesh without bones. A name that isn't
  // found throws, even if there are no bones at all.
  if (name.empty()) return 0;
  const auto found = std::ranges::find(bones, name, &RestBone::name);
  if (found == bones.end()) throw FormatError("A primitive follows the bone " + name + ", which its mesh lacks.");
  return int(found - bones.begin());
}

}  // namespace

Mesh MakeMesh(const std::vector<Primitive>& primitives, const std::vector<RestBone>& bones) {
  Mesh mesh;
  ReserveVertices(mesh, primitives, !bones.empty());
  for (const Primitive& primitive : primitives) {
    AddPrimitive(mesh, primitive);
    const int bone = BoneIndex(bones, primitive.bone);
    // Each vertex follows one bone with full weight, so a primitive moves as a rigid piece.
    if (!bones.empty()) mesh.boneWeights.resize(mesh.vertices.size(), {{bone}, {1}});
  }
  for (const RestBone& bone : bones) {
    mesh.boneNames.push_back(bone.name);
    // Moves from the mesh's space to the bone's: for a bone at height 1, a vertex at 1.5 comes to
    // 0.5. The bones have no rotation to undo.
    mesh.bindPoses.push_back(glm::translate(glm::mat4(1), -bone.position));
  }
  mesh.RecalculateBounds();
  return mesh;
}

void ReadValue(const Layout& layout, Primitive& primitive) {
  ReadIfGiven(layout, "shape", primitive.shape);
  ReadIfGiven(layout, "size", primitive.size);
  ReadIfGiven(layout, "position", primitive.position);
  ReadIfGiven(layout, "angles", primitive.angles);
  ReadIfGiven(layout, "color", primitive.color);
  ReadIfGiven(layout, "taper", primitive.taper);
  ReadIfGiven(layout, "uv", primitive.uv);
  ReadIfGiven(layout, "bone", primitive.bone);
  ReadIfGiven(layout, "face", primitive.face);
}

void ReadValue(const Layout& layout, RestBone& bone) {
  layout["name"].Read(bone.name);
  ReadIfGiven(layout, "position", bone.position);
}

void ReadValue(const Layout& layout, MeshPtr& mesh) {
  // With "from", the other keys of this layout are ignored, including the name.
  if (const Layout from = layout["from"]) return ReadFrom(from, [&](const Layout& file) { file.Read(mesh); });
  if (!layout["primitives"].IsList()) throw FormatError("A mesh needs a list of primitives.");
  std::vector<Primitive> primitives;
  std::vector<RestBone> bones;
  layout["primitives"].Read(primitives);
  layout["bones"].Read(bones);
  // Stays a mutable Mesh until the name is set, as a MeshPtr only gives const access.
  const auto made = std::make_shared<Mesh>(MakeMesh(primitives, bones));
  ReadIfGiven(layout, "name", made->name);
  mesh = made;
}

}  // namespace engine
