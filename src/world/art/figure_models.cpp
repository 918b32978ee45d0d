/*
 * Reads from the digits of a model id which sample of the art catalogue shows it, and loads the
 * skeleton that avatars share. AvatarPartsOf turns a character's row into part ids with asset
 * names; AvatarPartModel then finds the sample behind such an id. RestBones prepares bones for
 * making meshes.
 */
#include "world/art/figure_models.h"

#include "app/asset_names/action_names.h"
#include "engine/io/resources.h"
#include "figures/avatars/equipment_type.h"
#include "pmaster/equipment.pb.h"

namespace world {

const Json& AvatarSkeleton() {
  constexpr bool kThrows = true, kHasComments = true;
  // Parsed once, at the first call; later calls share it.
  static const Json skeleton =
      Json::parse(engine::LoadResource("Avatar/basejoint_f")->content, nullptr, kThrows, kHasComments);
  return skeleton;
}

const Json& AvatarBones() { return AvatarSkeleton()["@children"][0]["mesh"]["bones"]; }

std::map<uint32_t, figures::AvatarPartNames> AvatarPartsOf(const pmaster::EquipmentCharacter& character) {
  using figures::AvatarPartNames;
  std::map<uint32_t, AvatarPartNames> parts;
  for (const uint32_t id : {character.weapon_model_id(), character.head_model_id(), character.upper_body_model_id(),
                            character.lower_body_model_id(), character.device_model_id()}) {
    // Slots with smaller numbers, such as 0, are skipped. The remainder drops the first two of
    // seven digits: 1203014 gives 3014.
    if (id >= kSmallestModelId) parts[id] = AvatarPartNames::ForArtifact(figures::ArtifactData(id % 100'000, 1));
  }
  if (const uint32_t id = character.hair_model_id(); id >= kSmallestModelId)
    parts[id] = AvatarPartNames::ForHair(id, 1, 1);
  if (const uint32_t id = character.face_model_id(); id >= kSmallestModelId) parts[id] = AvatarPartNames::ForFace(id);
  return parts;
}

SampleModel AvatarPartModel(ArtCatalogue& art, uint32_t modelId) {
  using figures::EquipmentType;
  const EquipmentType type = figures::ToEquipmentType(std::to_string(modelId));
  // The last digit counts from 1 and must not be 0: for 1203014, `last` is 3 and `beforeLast` is
  // 1.
  const size_t last = modelId % 10 - 1, beforeLast = modelId / 10 % 10;
  if (type == EquipmentType::Weapon) return art.Model("weapons", modelId / 1000 % 100 - 1, last);
  if (type == EquipmentType::Head) return art.Model("faces", 0, last);
  return art.Model(type == EquipmentType::Hair ? "hair" : "outfits", last, beforeLast);
}

SampleModel MonsterModel(ArtCatalogue& art, uint32_t modelId) {
  return art.Model("monsters", static_cast<size_t>(app::ToBoneId(static_cast<int>(modelId)) - 1), modelId % 10);
}

Json RestBones(const Json& bones) {
  // The origin stands for the parent of root bones. at() throws if a parent isn't known yet. A
  // parent at height 1 and a bone at 0.5 give 1.5.
  std::map<std::string, std::array<double, 3>> positions{{"", {}}};
  Json rest = Json::array();
  for (const Json& bone : bones) {
    auto& position = positions[bone["name"]] = positions.at(bone["parent"]);
    for (size_t axis = 0; axis < position.size(); ++axis) position[axis] += bone["position"][axis].get<double>();
    rest.push_back({{"name", bone["name"]}, {"position", position}});
  }
  return rest;
}

}  // namespace world
