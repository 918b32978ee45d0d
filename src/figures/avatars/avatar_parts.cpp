/*
 * Turns an avatar's description into asset names and loads them with one request for each part.
 * Artifacts get their meshes from the kind that is encoded in the texture name, while hair and
 * face cut their part id out of a model id. All requests are created before the first one is
 * awaited, and the results are collected in the order of the names.
 */
#include "figures/avatars/avatar_parts.h"

#include <list>

#include "app/asset_names/resource_prefix.h"
#include "engine/graphics/primitives.h"
#include "engine/text/format.h"
#include "engine/ui/layout_values.h"
#include "figures/data/bundle_request.h"
#include "schema/each_row.h"

namespace figures {
namespace {

std::vector<MeshInfo> MeshesOf(EquipmentType type) {
  switch (type) {
    case EquipmentType::Weapon:
      return {{"lh", true}, {"rh"}};
    case EquipmentType::Face:
      return {{"f"}};
    case EquipmentType::UpperBody:
      return {{"b"}};
    case EquipmentType::LowerBody:
      return {{"l"}};
    case EquipmentType::Helmet:
    case EquipmentType::Head:
      return {{"h"}};
    case EquipmentType::Hair:
      // All three are asked for, and those that the bundle lacks are skipped without a log entry.
      return {{"ha1", true}, {"ha2", true}, {"ha3", true}};
    case EquipmentType::Device:
      return {{"d"}};
    case EquipmentType::Unknown:
      break;
  }
  return {};
}

AvatarPartNames PartNames(uint32_t partId, uint32_t color, std::vector<MeshInfo> meshes) {
  // Part 1234 in colour 2 gives the mesh prefix and 01234 as the bundle, and the texture prefix
  // followed by 01234, 2 and 1 as the texture.
  return {engine::Format("{0}{1:00000}", int(app::ResourcePrefix::AvatarMesh), partId), std::move(meshes),
          engine::Format("{0}{1:00000}{2}1", int(app::ResourcePrefix::AvatarTexture), partId, color)};
}

uint32_t PartIdOf(uint32_t modelId) {
  const std::string digits = std::to_string(modelId);
  if (digits.size() < 7) throw engine::ArgumentOutOfRange("A model id has seven digits: " + digits, "modelId");
  // Drops the first two digits: 1234567 gives 34567. A shorter id would yield a truncated part id,
  // so it is refused above.
  return static_cast<uint32_t>(std::stoul(digits.substr(2, 5)));
}

std::vector<std::string> AssetNames(const AvatarPartNames& part) {
  std::vector<std::string> names{part.texture};
  for (const MeshInfo& mesh : part.meshes) names.push_back(mesh.name);
  return names;
}

AvatarPart TakePart(const AvatarPartNames& names, const BundleRequest& request) {
  AvatarPart part{ToEquipmentType(names.texture)};
  for (const MeshInfo& info : names.meshes) {
    if (auto mesh = request.Get<engine::Mesh>(info.name))
      part.meshes.push_back(std::move(mesh));
    else if (!info.isOptional)
      engine::LogError("Avatar mesh is null. " + assets::MakeKey(names.bundle, info.name));
  }
  part.texture = request.Get<engine::Texture>(names.texture);
  if (!part.texture) engine::LogError("AvatarTexture Null. " + assets::MakeKey(names.bundle, names.texture));
  return part;
}

}  // namespace

AvatarPartNames AvatarPartNames::ForArtifact(const ArtifactData& artifact) {
  AvatarPartNames names = PartNames(artifact.id, artifact.colorTexture, {});
  // The kind can only be read from the finished texture name, so the meshes are filled in
  // afterwards.
  names.meshes = MeshesOf(ToEquipmentType(names.texture));
  return names;
}

AvatarPartNames AvatarPartNames::ForHair(uint32_t modelId, int type, uint32_t color) {
  const std::string mesh = "ha" + std::to_string(type >= 1 && type <= 3 ? type : 1);
  return PartNames(PartIdOf(modelId), color >= 1 && color <= 9 ? color : 1, {{mesh}});
}

AvatarPartNames AvatarPartNames::ForFace(uint32_t modelId) {
  return PartNames(PartIdOf(modelId), 1, MeshesOf(EquipmentType::Face));
}

engine::Task<std::vector<AvatarPart>> LoadAvatarParts(AvatarCreateData avatar) {
  std::vector<AvatarPartNames> wanted;
  schema::UseEach(avatar.artifacts, [&wanted](const ArtifactData& artifact) {  // skips parts of unknown kinds
    wanted.push_back(AvatarPartNames::ForArtifact(artifact));
  });
  wanted.push_back(AvatarPartNames::ForHair(avatar.hairId, avatar.hairType, avatar.hairColorId));
  wanted.push_back(AvatarPartNames::ForFace(avatar.faceId));

  // A list builds each request in place and doesn't move it when more are added, as a growing
  // vector would.
  std::list<BundleRequest> requests;
  for (const AvatarPartNames& names : wanted)
    requests.emplace_back(names.bundle, AssetNames(names), assets::CacheLevel::Temporary);

  std::vector<AvatarPart> parts;
  for (const BundleRequest& request : requests) {
    co_await request;
    // Each round adds exactly one part, so the number of parts is the index of the current
    // request. TakePart must therefore return a part even if its assets are missing.
    parts.push_back(TakePart(wanted[parts.size()], request));
  }
  co_return parts;
}

}  // namespace figures
