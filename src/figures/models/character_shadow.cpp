/*
 * Draws a spot under a character and keeps it on the ground. Create makes it a child of the body
 * and derives its size and base opacity from the preset, the graphics tier and the mesh.
 * LateUpdate moves it below positionBase and fades it along with the body; the ground height is
 * cached between searches.
 */
#include "figures/models/character_shadow.h"

#include "app/settings/graphics_settings.h"
#include "engine/effects/blob_shadow.h"
#include "figures/data/preset.h"
#include "figures/models/foot_to_ground.h"

namespace figures {
namespace {

constexpr float kOpacityBesideShadow = 0.22f;
constexpr float kFloating = 0.2f;  // a model whose lowest point is higher at rest doesn't touch the ground

// The lowest point is the centre minus the half height: 1.0 - 0.7 = 0.3 is above 0.2, so such a
// model floats. A body that is no MeshRenderer or has no mesh counts as standing.
bool Floats(const engine::Renderer& body) {
  const auto* const model = dynamic_cast<const engine::MeshRenderer*>(&body);
  return model && model->mesh && model->mesh->bounds.center.y - model->mesh->bounds.extents.y > kFloating;
}

// Returns what is left of a body that dissolves or fades.
float RemainingShare(const engine::Renderer& body) {
  // The first material stands for the whole body. An alpha of 0.5 at a dissolution level of 0.4
  // leaves 0.5 * 0.6 = 0.3.
  const auto& materials = body.SharedMaterials();
  if (materials.empty() || !materials.front()) return 1;
  const engine::Material& look = *materials.front();
  return (look.Has("_Alpha") ? look.Get<float>("_Alpha") : 1) * (1 - look.Get<float>("_DissolutionLevel"));
}

struct ShadowLook {
  float updateLength = 0.1f;  // the ground is looked for again after a move of this length
  float offsetHeight = 0.01f;
  float rayOffset = 10, rayLength = 200;
  std::vector<float> shadowSizeRate;  // by DamageTargetPositionType

  DATA_FIELDS(updateLength, offsetHeight, rayOffset, rayLength, shadowSizeRate)
};

const ShadowLook& Look() {
  static const auto look = LoadPreset<ShadowLook>("Avatar/CharaShadow");
  return look;
}

}  // namespace

CharacterShadow& CharacterShadow::Create(engine::Renderer& body, engine::SceneObject& positionBase,
                                         DamageTargetPositionType size) {
  // Human is 1, so the list needs an entry at index 0 to keep the others in place. A list that is
  // too short makes at() throw, before any object has been made.
  const float scale = Look().shadowSizeRate.at(static_cast<size_t>(size));
  engine::SceneObject& object = engine::SceneObject::Make("CharaShadow", &body.Object());
  object.Transform().SetLocalScale(glm::vec3(scale));
  const app::ShadowType type = app::GraphicsSettings::Tier().shadowType;
  object.SetActive(type != app::ShadowType::None);
  auto& shadow = object.Add<CharacterShadow>();
  shadow.spot = object.Add<engine::BlobShadow>();
  // The spot's initial opacity is kept as the base, because LateUpdate overwrites the spot's own
  // value.
  shadow.opacity = shadow.spot->opacity;
  // Beside a real-time shadow it only shows where the feet touch the ground.
  if (type == app::ShadowType::RealtimeShadow) shadow.opacity = Floats(body) ? 0 : kOpacityBesideShadow;
  shadow.body = body;
  shadow.positionBase = positionBase;
  return shadow;
}

void CharacterShadow::LateUpdate() {
  const bool isShown = body && positionBase && body->IsEnabled();
  spot->SetEnabled(isShown);
  if (!isShown) return;
  spot->opacity = opacity * RemainingShare(*body);
  const glm::vec3 base = positionBase->Transform().Position();
  // The distance is measured from the place of the last search, so small moves add up: at a length
  // of 0.1, steps of 0.04 in one direction cause a search at the third. In between, x and z still
  // follow the base.
  if (!placedAt || glm::distance(*placedAt, base) > Look().updateLength) {
    placedAt = base;
    // The ray starts above the base to find ground that rises over it as well. With the default
    // values it reaches from 10 above to 190 below.
    const auto ground = FindGroundBelow(base + glm::vec3(0, Look().rayOffset, 0), Look().rayLength);
    groundHeight = ground ? std::optional(ground->point.y) : std::nullopt;
  }
  const float height = groundHeight.value_or(body->Object().Transform().Position().y);
  Object().Transform().SetPosition({base.x, height + Look().offsetHeight, base.z});
}

}  // namespace figures
