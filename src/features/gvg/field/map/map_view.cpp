#include "features/gvg/field/map/map_view.h"

#include "engine/scene/instantiate.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "features/gvg/field/client_const.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/war/rules/war_texts.h"

namespace gvg {
namespace {

std::string_view GlyphOf(eMapObjType type) {
  switch (type) {
    case eMapObjType::Sanctuary:
      return "home";
    case eMapObjType::Fortress:
    case eMapObjType::Castle:
      return "castle";
    case eMapObjType::Shrine:
      return "star";
    case eMapObjType::Lumber:
      return "wood";
    case eMapObjType::BrokeStone:
      return "stone";
    case eMapObjType::Ironworks:
      return "ingot";
    case eMapObjType::WatchTower:
      return "tower";
    case eMapObjType::Artillery:
      return "target";
    default:
      return "shield";
  }
}

// Both sides know where landmarks are, but see only from nearby who holds them.
bool IsLandmark(eMapObjType type) { return IsNeutralFacility(type) || type == eMapObjType::Fortress; }

}  // namespace

void MapView::Initialize() {
  const auto& own = WarSgl::Instance();
  fullMap->SetAssetPath({engine::Format(kFullMapIdFormat, MapNumber(own.GetWar()->mapId))});
  fullMap->Object().Transform().SetLocalAngles({0, 0, own.IsTurned() ? 180.f : 0.f});
}

void MapView::Update() {
  constexpr float kPlayer = 30, kOwnPlayer = 48;
  const auto own = WarSgl::Instance().GetPlayer();
  if (!own) return;
  const War& war = *WarSgl::Instance().GetWar();
  const Sight sight(war, own->team);
  markerCount = 0;
  ShowFacilities(war, sight);
  for (const auto& player : war.players) {
    if (player && player != own && (player->team == own->team || sight.Sees(player->nowPos)))
      ShowSymbol(player->nowPos, "person", HpColor(player->team), kPlayer);
  }
  for (const auto& [_, beast] : war.beasts) {
    const Pos place = GetPosFromCellId(beast->cellId);
    if (sight.Sees(place)) ShowSymbol(place, "paw", IconColor(eTeam::None), kPlayer);
  }
  for (const auto& [_, battle] : war.battles)
    ShowSymbol(battle->battleFieldPos, "twin_swords", engine::ThemeColor("warning"), kPlayer);
  ShowSymbol(own->nowPos, "person", engine::ThemeColor("warning"), kOwnPlayer);
  if (hasNames) ShowNames(war);
  for (size_t i = markerCount; i < shownMarkers.size(); ++i) shownMarkers[i]->Object().SetActive(false);
}

void MapView::ShowFacilities(const War& war, const Sight& sight) {
  constexpr float kBuilding = 40;
  for (const auto& [_, facility] : war.facilities) {
    const eMapObjType type = facility->mapObjType;
    const bool isSeen = sight.Sees(*facility);
    if (type == eMapObjType::BrokenWall || (!isSeen && !IsLandmark(type))) continue;
    const auto color = isSeen ? IconColor(facility->occupiedTeam) : engine::ThemeColor("well");
    ShowSymbol(GetPosFromCellId(facility->cellId), GlyphOf(type), color, kBuilding);
  }
}

// Names what both sides always see. No symbol may cover a name, so names come last.
void MapView::ShowNames(const War& war) {
  for (const auto& [_, facility] : war.facilities) {
    const eMapObjType type = facility->mapObjType;
    if (IsLandmark(type) || type == eMapObjType::Sanctuary)
      NextMarker(GetPosFromCellId(facility->cellId)).ShowName(FacilityName(type));
  }
}

void MapView::ShowSymbol(Pos pos, std::string_view glyph, const engine::Color& color, float size) {
  NextMarker(pos).ShowSymbol(glyph, color, size * markerScale);
}

// Returns a marker that is drawn over those before it.
MapMarker& MapView::NextMarker(Pos pos) {
  constexpr float kWidth = kFieldSize * kCellSize;
  if (markerCount == shownMarkers.size())
    shownMarkers.emplace_back(engine::InstantiateChild(*marker, markers->Object()));
  MapMarker& next = *shownMarkers[markerCount++];
  next.Object().SetActive(true);
  const glm::vec2 place = (glm::vec2(pos.x, pos.y) / kWidth - 0.5f) * Area().Size();
  next.Rectangle().SetAnchoredPosition(WarSgl::Instance().IsTurned() ? -place : place);
  return next;
}

}  // namespace gvg
