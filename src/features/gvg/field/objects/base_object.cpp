#include "features/gvg/field/objects/base_object.h"

#include <numbers>

#include "app/text/localized_format_string.h"
#include "engine/geometry/collider.h"
#include "engine/scene/scene_object.h"
#include "features/gvg/field/client_const.h"
#include "features/gvg/field/rules/facility_timers.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/field/rules/sight.h"
#include "features/gvg/session/war_sgl.h"

namespace gvg {
namespace {

constexpr float kBuildingPlateHeight = 52;

// A dashed circle with a radius of 1.
engine::MeshPtr RingMesh() {
  constexpr int kCorners = 320;
  static const auto mesh = [] {
    engine::Mesh ring;
    for (int i = 0; i < kCorners; ++i) {
      const Pos outer = PosUtil::Offset(2 * std::numbers::pi * i / kCorners, 1);
      for (const float radius : {1.f, 0.992f}) {
        ring.vertices.emplace_back(outer.x * radius, 0, outer.y * radius);
        ring.normals.emplace_back(0, 1, 0);
        ring.uv[0].emplace_back(0, 0);
      }
      if (i % 2 == 0) continue;
      const int here = 2 * i, next = 2 * ((i + 1) % kCorners);
      for (const int corner : {here, here + 1, next, next, here + 1, next + 1}) ring.triangles.push_back(corner);
    }
    ring.RecalculateBounds();
    return std::make_shared<const engine::Mesh>(std::move(ring));
  }();
  return mesh;
}

void ShowThrough(engine::SceneObject& model, bool isTransparent) {
  for (auto* const renderer : model.GetAllInChildren<engine::MeshRenderer>())
    renderer->properties.Set("_Alpha", isTransparent ? 0.4f : 1.f);
}

}  // namespace

void BaseObject::Initialize(const ConstFacilityPtr& shown, const WarModels& models, InfoPlate& label,
                            GvGEffectController& player) {
  facility = shown;
  effects = player;
  shownType = facility->mapObjType;
  plate = label;
  plate->ShowName(facility->name);
  plate->ShowIcon(nullptr);
  Object().Transform().SetPosition(MapUtil::GetPositionFromCell(facility->cellId));
  for (const WarModel& model : models.BuildingVariants(facility->mapObjType)) {
    facilityObjs.emplace_back(model.Place(Object()));
    facilityObjs.back()->Transform().SetLocalAngles({0, static_cast<float>(facility->rotate), 0});
  }

  constexpr glm::vec3 kFlagPlace{34, 0, -30};  // the corner that faces the camera
  const bool isTurned = WarSgl::Instance().IsTurned();
  flag->Object().Transform().SetLocalPosition(isTurned ? -kFlagPlace : kFlagPlace);
  flag->Object().Transform().SetLocalAngles({0, isTurned ? 180.f : 0.f, 0});
  auto& outline = flag->Object().Add<engine::BoxCollider>();  // finds the figures that it hides
  outline.size = {14, 42, 4};
  outline.center = {5, 21, 0};
  outline.isTrigger = true;

  areaMesh = engine::SceneObject::Make("area", &Object());
  auto& ring = areaMesh->Add<engine::MeshRenderer>();
  ring.mesh = RingMesh();
  ring.SetMaterials({std::make_shared<engine::Material>("area", "UnlitTransparent")});
  ShowVariant();
}

void BaseObject::Destroyed() {
  if (plate) plate->Object().Destroy();
}

void BaseObject::SetTransparent(bool building, bool ownFlag) {
  if (std::exchange(isTransparent, building) != building) {
    for (const auto& variant : facilityObjs) ShowThrough(*variant, building);
  }
  if (std::exchange(isFlagTransparent, ownFlag) != ownFlag) ShowThrough(flag->Object(), ownFlag);
}

const engine::SceneObject& BaseObject::Flag() const { return flag->Object(); }

void BaseObject::ShowVariant() {
  const size_t shown = facility->mapObjType == eMapObjType::Fortress ? kReviveCount - facility->reviveCount : 0;
  for (size_t i = 0; i < facilityObjs.size(); ++i) facilityObjs[i]->SetActive(i == shown);
}

void BaseObject::Update() {
  if (!facility) return;
  ShowVariant();
  ShowSide();
}

void BaseObject::ShowSide() {
  const eTeam team = facility->occupiedTeam;
  const auto radius = static_cast<float>(facility->GetSearchLength());
  areaMesh->SetActive(team != eTeam::None && facility->mapObjType != eMapObjType::Sanctuary);
  areaMesh->Transform().SetLocalScale({radius, 1, radius});
  auto& look = areaMesh->Get<engine::MeshRenderer>()->properties;
  look.Set("_BaseColor", IconColor(team));
  look.Set("_Alpha", 0.5f);
  flag->Object().SetActive(team != eTeam::None);
  flag->properties.Set("_BaseColor", IconColor(team));
}

void BaseObject::ShowHolder() {
  const eTeam holder = facility->occupiedTeam;
  if (shownHolder == holder) return;
  shownHolder = holder;
  plate->ForgetHp();
  const GuildInfo* const guild =
      holder == eTeam::None ? nullptr : &WarSgl::Instance().GetWar()->TeamOf(holder).guildInfo;
  plate->ShowGuild(guild);
  if (guild) symbol->Load(*guild, holder);
}

void BaseObject::ShowTimes(const War& war) {
  constexpr engine::Color kInvincibleBar{0.54f, 0.54f, 0.54f, 1}, kShrineResetTimeBar{0.54f, 1, 0.54f, 1};
  const auto time = RunningTime(war, *facility);
  time ? plate->ShowTime(time->passed, time->isInvincible ? kInvincibleBar : kShrineResetTimeBar) : plate->HideTime();
  plate->SetNameColor(facility->IsInvincible() ? engine::Color{0.5f, 0.5f, 0.5f, 1} : engine::kWhite);
  if (facility->mapObjType != eMapObjType::Artillery) return plate->ShowNote("");
  const int seconds = ArtilleryCooldown(war, *facility);
  plate->ShowNote(seconds > 0 ? app::Term("Gvg/ArtilleryInCoolTime", seconds / 60, seconds % 60).ToString()
                              : app::Term("Gvg/ArtilleryAvailable").ToString());
}

// A facility that the own side doesn't see is hidden and can't be touched.
void BaseObject::LateUpdate() {
  if (!facility) return;
  const auto& own = WarSgl::Instance();
  const bool isSeen = IsSeenBy(*own.GetWar(), own.GetPlayer()->team, *facility);
  Object().Get<engine::BoxCollider>()->SetEnabled(isSeen);
  if (!isSeen) {
    for (const auto& object : facilityObjs) object->SetActive(false);
    areaMesh->SetActive(false);
    flag->Object().SetActive(false);
  }
  const bool hasHp = facility->HasHp();
  ShowHolder();
  if (hasHp) {
    ShowTimes(*own.GetWar());
    const LifeStatus life{facility->hp, facility->maxHp};
    const int change = plate->ShowHp({&life, 1}, HpColor(facility->occupiedTeam));
    if (change > 0 && isSeen) effects->PlayEffect(kGvGEffect02Id, 3, *facility);
  }
  plate->Follow(Object(), kBuildingPlateHeight, isSeen && hasHp);
}

}  // namespace gvg
