#include "features/gvg/field/map_obj_builder.h"

#include <algorithm>
#include <set>

#include "engine/camera/camera.h"
#include "engine/geometry/physics.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/gvg/field/rules/field_actions.h"
#include "features/gvg/session/war_sgl.h"

namespace gvg {
namespace {

using engine::Format;
using engine::SceneObject;

// Adds the collider that taps hit. It stands on the ground.
engine::BoxCollider& AddBody(SceneObject& object, const glm::vec3& size) {
  auto& collider = object.Add<engine::BoxCollider>();
  collider.size = size;
  collider.center = {0, size.y / 2, 0};
  return collider;
}

// Adds a building's collider. Walls have a low one, and facilities that can't be attacked let taps through to the
// ground.
void AddFacilityBody(SceneObject& object, eMapObjType type) {
  constexpr float kWallHeight = 12;
  auto& body = AddBody(object, {50, type == eMapObjType::Wall ? kWallHeight : 40, 50});
  body.isTrigger = type == eMapObjType::BrokenWall || type == eMapObjType::Sanctuary;
}

// High buildings hide figures behind them, even outside their collider. This larger trigger finds those figures, and
// taps pass through it.
void AddOutline(SceneObject& object, eMapObjType type) {
  using enum eMapObjType;
  const bool isWide = type == Fortress || type == Castle;
  const bool isHigh = type == Shrine || type == Lumber || type == BrokeStone || type == Ironworks || type == WatchTower;
  if (isWide || isHigh) AddBody(object, isWide ? glm::vec3(90, 90, 50) : glm::vec3(64, 75, 50)).isTrigger = true;
}

// Destroys the objects of players, facilities or beasts that are no longer in the war.
template <class T>
bool RemoveStale(std::map<int, engine::Weak<T>>& objects, auto isCurrent) {
  return std::erase_if(objects, [&](const auto& entry) {
           const auto& [id, object] = entry;
           if (object && isCurrent(id, *object)) return false;
           if (object) object->Object().Destroy();
           return true;
         }) > 0;
}

bool Holds(const auto& things, int id, const auto& thing) {
  const auto found = things.find(id);
  return found != things.end() && found->second == thing;
}

}  // namespace

engine::Task<> MapObjBuilder::LoadAsync(SceneObject& labels, const InfoPlate& label) {
  plates = labels;
  plateTemplate = label;
  co_await models.LoadAsync(*WarSgl::Instance().GetWar());
  isLoadCompleted = true;
  Update();
}

SceneObject& MapObjBuilder::MakePreview(eMapObjType type, int rotate) {
  SceneObject& preview = SceneObject::Make("preview", &Object());
  preview.Transform().SetLocalAngles({0, static_cast<float>(rotate), 0});
  models.BuildingVariants(type).at(0).Place(preview);
  return preview;
}

PlayerController* MapObjBuilder::PlayerObj(int playerNo) const {
  const auto found = players.find(playerNo);
  return found == players.end() ? nullptr : found->second.Get();
}

// A new label is hidden until it is placed.
InfoPlate& MapObjBuilder::NewPlate() const {
  InfoPlate& plate = engine::InstantiateChild(*plateTemplate, *plates);
  plate.Object().SetActive(false);
  return plate;
}

void MapObjBuilder::Update() {
  const auto& war = WarSgl::Instance().GetWar();
  if (!isLoadCompleted || !war) return;
  SyncPlayers(*war);
  SyncFacilities(*war);
  SyncBeasts(*war);
  SyncBattles(*war);
  MarkPlates(*war);
  SpreadPlates();
  RevealFigures();
}

void MapObjBuilder::RevealFigures() const {
  const auto* const camera = engine::Camera::Main();
  if (!camera) return;
  std::set<const SceneObject*> inTheWay;
  for (const auto& [_, figure] : players) {
    if (!figure->Plate().Object().IsActive()) continue;
    // From the camera, as a figure may stand inside a building's outline.
    const glm::vec3 eye = camera->Object().Transform().Position();
    const glm::vec3 way = figure->Object().Transform().Position() - eye;
    for (const auto& hit : engine::RaycastAll({eye, glm::normalize(way)}, glm::length(way)))
      inTheWay.insert(&hit.collider->Object());
  }
  for (const auto& [_, object] : facilities) {
    const bool isFlat = object->GetFacility()->mapObjType == eMapObjType::Sanctuary;
    object->SetTransparent(!isFlat && inTheWay.contains(&object->Object()), inTheWay.contains(&object->Flag()));
  }
}

void MapObjBuilder::SpreadPlates() const {
  std::vector<InfoPlate*> shown;
  const auto add = [&shown](const auto& entry) {
    if (entry.second->Plate().Object().IsActive()) shown.push_back(&entry.second->Plate());
  };
  std::ranges::for_each(players, add);
  std::ranges::for_each(facilities, add);
  InfoPlate::Spread(shown);
}

void MapObjBuilder::MarkPlates(const War& war) const {
  const auto own = WarSgl::Instance().GetPlayer();
  if (!own) return;
  const int battleId = highlighted.value_or(kNoneBattleId);
  const bool isFree = !highlighted && !own->isVirtualStick && own->stunPenaltySec == 0 && own->exitPenaltySec == 0;
  for (const auto& [_, figure] : players)
    figure->Plate().SetHighlighted(battleId != kNoneBattleId && figure->GetPlayer()->battleId == battleId);
  for (const auto& [id, object] : facilities) {
    object->Plate().SetHighlighted(std::ranges::count(object->GetFacility()->battleIds, battleId) > 0);
    const bool isSelectable =
        isFree && OfferFor(war, *own, {eActionTargetType::Facility, id}).menu != eActionMenu::None;
    object->Plate().SetSelectable(isSelectable);
  }
}

void MapObjBuilder::SyncPlayers(const War& war) {
  RemoveStale(players,
              [&](int number, const PlayerController& object) { return war.GetPlayer(number) == object.GetPlayer(); });
  for (const auto& player : war.players) {
    if (!player || players.contains(player->playerNo)) continue;
    auto& object = engine::Build<PlayerController>(
        {.parent = &Object(), .name = Format("{0}{1}", kPlayerPrefix, player->playerNo)});
    AddBody(object.Object(), {12, 18, 12});
    object.Initialize(player, NewPlate(), *effects);
    players[player->playerNo] = object;
  }
}

void MapObjBuilder::SyncFacilities(const War& war) {
  bool hasChanged = RemoveStale(facilities, [&](int id, const BaseObject& object) {
    return Holds(war.facilities, id, object.GetFacility()) && object.IsUpToDate();
  });
  for (const auto& [id, facility] : war.facilities) {
    if (facilities.contains(id)) continue;
    auto& object = engine::Build<BaseObject>({.parent = &Object(), .name = Format("{0}{1}", kFacilityPrefix, id)});
    AddFacilityBody(object.Object(), facility->mapObjType);
    AddOutline(object.Object(), facility->mapObjType);
    object.Initialize(facility, models, NewPlate(), *effects);
    facilities[id] = object;
    hasChanged = true;
  }
  if (hasChanged) changes.OnNext({});
}

void MapObjBuilder::SyncBeasts(const War& war) {
  bool hasChanged =
      RemoveStale(beasts, [&](int id, const BeastObject& object) { return Holds(war.beasts, id, object.GetBeast()); });
  for (const auto& [id, beast] : war.beasts) {
    if (beasts.contains(id)) continue;
    auto& object = engine::Build<BeastObject>(
        {.parent = &Object(), .name = Format("{0}{1}", kMonsterPrefix, engine::EnumName(beast->type))});
    AddBody(object.Object(), {24, 20, 24});
    object.Initialize(beast, models);
    beasts[id] = object;
    hasChanged = true;
  }
  if (hasChanged) changes.OnNext({});
}

void MapObjBuilder::SyncBattles(const War& war) {
  // Hides the icon of the own battle, and of battles that everybody has left.
  const auto isHidden = [](const Battle& battle) {
    return battle.inPlayers.empty() || std::ranges::any_of(battle.inPlayers, [](const auto& player) {
             return WarSgl::Instance().IsMe(player->playerNo);
           });
  };
  RemoveStale(battles, [&](int id, const BattleIcon& icon) {
    return Holds(war.battles, id, icon.GetBattle()) && !isHidden(*icon.GetBattle());
  });
  for (const auto& [id, battle] : war.battles) {
    if (battles.contains(id) || isHidden(*battle)) continue;
    auto& icon = engine::Build<BattleIcon>({.parent = &Object(), .name = Format("{0}{1}", kBattleIconPrefix, id)});
    AddBody(icon.Object(), {30, 46, 30});
    icon.Initialize(battle);
    battles[id] = icon;
  }
}

}  // namespace gvg
