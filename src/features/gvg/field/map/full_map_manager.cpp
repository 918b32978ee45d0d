#include "features/gvg/field/map/full_map_manager.h"

#include <cmath>

#include "engine/scene/instantiate.h"
#include "engine/text/format.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/theme.h"
#include "features/gvg/field/client_const.h"
#include "features/gvg/field/rules/sight.h"
#include "features/gvg/field/war_manager.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"

namespace gvg {
namespace {

constexpr eMapObjType kCounted[] = {eMapObjType::Shrine, eMapObjType::Lumber, eMapObjType::BrokeStone,
                                    eMapObjType::Ironworks};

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
      return "axe";
    case eMapObjType::BrokeStone:
      return "shard";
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

engine::Color PinColor(int number) {
  constexpr const char* kNames[] = {"warning", "good", "accent", "bad"};
  return engine::ThemeColor(kNames[number]);
}

}  // namespace

void FullMapPin::SetPinNumber(int number) {
  pinImage->SetColor(PinColor(number));
  pinNumberText->SetText(std::to_string(number + 1));
}

void FullMapManager::Initialize() {
  const auto& own = WarSgl::Instance();
  fullMap->SetAssetPath({engine::Format(kFullMapIdFormat, own.GetWar()->mapId)});
  fullMap->Object().Transform().SetLocalAngles({0, 0, own.IsTurned() ? 180.f : 0.f});
  surrenderButton->Object().SetActive(own.GetPlayer()->isMaster);
  subscriptions << surrenderButton->ObserveClick().Subscribe([](auto) { WarManager::SendSurrender(); });
  for (int number = 0; number < 4; ++number) {
    pins[number]->SetPinNumber(number);
    pinButtons[number]->SetPinNumber(number);
    subscriptions << pinButtons[number]->ObserveDrag().Subscribe(
        [this, number](const auto& drag) { DragPin(number, drag.first, drag.second); });
  }
}

void FullMapManager::HideMap() {
  WarSgl::Instance().hasNewPins.reset();
  Object().SetActive(false);
}

void FullMapManager::Update() {
  const auto& own = WarSgl::Instance();
  const auto player = own.GetPlayer();
  if (!player) return;
  ShowMarkers(*own.GetWar(), *player);
  ShowPins(own.GetTeam());
  ShowCounts(*own.GetWar(), player->team);
}

void FullMapManager::ShowMarkers(const War& war, const Player& own) {
  constexpr float kBuilding = 40, kPlayer = 30, kOwnPlayer = 48;
  markerCount = 0;
  for (const auto& [_, facility] : war.facilities) {
    if (facility->mapObjType != eMapObjType::BrokenWall && IsSeenBy(war, own.team, *facility))
      ShowMarker(GetPosFromCellId(facility->cellId), GlyphOf(facility->mapObjType), IconColor(facility->occupiedTeam),
                 kBuilding);
  }
  for (const auto& player : war.players) {
    if (!player || player.get() == &own) continue;
    if (player->team == own.team || IsSeenBy(war, own.team, player->nowPos))
      ShowMarker(player->nowPos, "person", HpColor(player->team), kPlayer);
  }
  ShowMarker(own.nowPos, "person", engine::ThemeColor("warning"), kOwnPlayer);
  for (size_t i = markerCount; i < shownMarkers.size(); ++i) shownMarkers[i]->Object().SetActive(false);
}

void FullMapManager::ShowMarker(Pos pos, std::string_view glyph, const engine::Color& color, float size) {
  constexpr float kWidth = kFieldSize * kCellSize;
  if (markerCount == shownMarkers.size())
    shownMarkers.emplace_back(engine::InstantiateChild(*marker, markers->Object()));
  engine::Image& shown = *shownMarkers[markerCount++];
  shown.Object().SetActive(true);
  shown.SetSprite(engine::Glyph(glyph));
  shown.SetColor(color);
  const glm::vec2 place = (glm::vec2(pos.x, pos.y) / kWidth - 0.5f) * markers->Rectangle().Size();
  shown.Rectangle().SetSize({size, size});
  shown.Rectangle().SetAnchoredPosition(WarSgl::Instance().IsTurned() ? -place : place);
}

// New ones beat until the map is closed.
void FullMapManager::ShowPins(const Team& team) {
  for (const PinData& pin : team.mapPinPos) {
    FullMapPin& shown = *pins[static_cast<size_t>(pin.pinNumber)];
    shown.Object().SetActive(!pin.isClear);
    shown.Rectangle().SetAnchoredPosition({pin.pinPos.x, pin.pinPos.y});
    const bool isNew = WarSgl::Instance().hasNewPins.test(static_cast<size_t>(pin.pinNumber));
    const double beat = isNew ? std::abs(std::sin(engine::FrameLoop::Current().Time().game * 4)) / 3 : 0;
    shown.Object().Transform().SetLocalScale(glm::vec3(static_cast<float>(1 + beat)));
  }
}

void FullMapManager::ShowCounts(const War& war, eTeam own) {
  for (size_t i = 0; i < buildingNums.size(); ++i) {
    const auto all = std::ranges::count_if(
        war.facilities, [type = kCounted[i]](const auto& entry) { return entry.second->mapObjType == type; });
    buildingNums[i]->SetText(engine::Format("{0}/{1}", war.GetOcuupyCount(own, kCounted[i]), all));
  }
  fortressHp->SetColor(HpColor(own));
  for (const auto& [_, facility] : war.facilities) {
    if (facility->mapObjType == eMapObjType::Fortress && facility->occupiedTeam == own)
      fortressHp->SetFillAmount(static_cast<float>(facility->hp) / static_cast<float>(std::max(facility->maxHp, 1)));
  }
}

// The server sends it to the whole side, this player too. Beside the map it is dropped.
void FullMapManager::DragPin(int number, glm::vec2 point, bool isDropped) {
  const auto& map = markers->Rectangle();
  const glm::vec2 place = map.FromScreen(point) - map.Rect().Center();
  draggedPin->SetPinNumber(number);
  draggedPin->Object().SetActive(!isDropped);
  draggedPin->Rectangle().SetAnchoredPosition(place);
  if (isDropped && map.ContainsScreenPoint(point))
    WebuSocketManager::Instance().Send(to_server::MapPin{{number, {place.x, place.y}, false}});
}

}  // namespace gvg
