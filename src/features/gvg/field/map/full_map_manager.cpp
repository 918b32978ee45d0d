#include "features/gvg/field/map/full_map_manager.h"

#include <cmath>

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "features/gvg/field/client_const.h"
#include "features/gvg/field/war_question.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "scene/back_key_event.h"

namespace gvg {
namespace {

constexpr eMapObjType kCounted[] = {eMapObjType::Shrine, eMapObjType::Lumber, eMapObjType::BrokeStone,
                                    eMapObjType::Ironworks};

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
  map->Initialize();
  subscriptions << closeButton->ObserveClick().Subscribe([this](auto) {
    if (WarSgl::Instance().showMapType == eShowMapType::Translucent) HideMap();
  });
  for (int number = 0; number < 4; ++number) {
    pins[number]->SetPinNumber(number);
    pinButtons[number]->SetPinNumber(number);
    subscriptions << pinButtons[number]->ObserveDrag().Subscribe(
        [this, number](const auto& drag) { DragPin(number, drag.first, drag.second); });
    subscriptions << pinButtons[number]->ObserveClick().Subscribe([this, number](auto) { TakePinAway(number); });
  }
  RunOn(surrenderButton->ObserveClick(), Surrender);
  if (own.showMapType == eShowMapType::Translucent) ShowTranslucentMap();
}

void FullMapManager::Show(eShowMapType type) {
  constexpr float kTranslucent = 0.6f;
  const bool isEdited = type == eShowMapType::Edit;
  WarSgl::Instance().showMapType = type;
  backdrop->SetActive(isEdited);
  sidePanel->SetActive(isEdited);
  fullMapCanvasGroup->SetAlpha(isEdited ? 1 : kTranslucent);
  fullMapCanvasGroup->SetBlocksRaycasts(isEdited);
  Object().SetActive(true);
  backKey = isEdited ? rx::Disposable() : scene::BackKeyEvent::RedirectTo(*closeButton);
}

void FullMapManager::HideMap() {
  WarSgl::Instance().showMapType = eShowMapType::None;
  backKey.Clear();
  Object().SetActive(false);
}

void FullMapManager::Update() {
  const auto& own = WarSgl::Instance();
  const auto player = own.GetPlayer();
  if (!player) return;
  ShowPins(own.GetTeam());
  ShowCounts(*own.GetWar(), player->team);
  surrenderButton->Object().SetActive(player->isMaster && own.myState == eWarState::War);
}

// Returns the size change of a new pin, which pulses for a few seconds after the player first sees it.
float FullMapManager::BeatOf(size_t pin) {
  constexpr double kBeatSeconds = 3;
  auto& isNew = WarSgl::Instance().hasNewPins;
  const double now = engine::FrameLoop::Current().Time().game;
  if (isNew.test(pin)) newUntil[pin] = now + kBeatSeconds;
  isNew.reset(pin);
  return now < newUntil[pin] ? static_cast<float>(std::abs(std::sin(now * 4)) / 3) : 0;
}

void FullMapManager::ShowPins(const Team& team) {
  for (const PinData& pin : team.mapPinPos) {
    const auto number = static_cast<size_t>(pin.pinNumber);
    FullMapPin& shown = *pins[number];
    shown.Object().SetActive(!pin.isClear);
    shown.Rectangle().SetAnchoredPosition({pin.pinPos.x, pin.pinPos.y});
    shown.Object().Transform().SetLocalScale(glm::vec3(1 + BeatOf(number)));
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

// Moves the dragged pin. A dropped pin is sent to the server, which sends it to the whole side, this player included;
// it is discarded outside the map, or if the map has closed.
void FullMapManager::DragPin(int number, glm::vec2 point, bool isDropped) {
  const auto& area = map->Area();
  const glm::vec2 place = area.FromScreen(point) - area.Rect().Center();
  draggedPin->SetPinNumber(number);
  draggedPin->Object().SetActive(!isDropped);
  draggedPin->Rectangle().SetAnchoredPosition(place);
  if (isDropped && Object().IsActive() && area.ContainsScreenPoint(point))
    WebuSocketManager::Instance().Send(to_server::MapPin{{number, {place.x, place.y}, false}});
}

void FullMapManager::TakePinAway(int number) {
  const PinData pin = engine::At(WarSgl::Instance().GetTeam().mapPinPos, number);
  if (!pin.isClear) WebuSocketManager::Instance().Send(to_server::MapPin{{number, pin.pinPos, true}});
}

// Surrenders for the whole side. The server then ends the war.
engine::Task<> FullMapManager::Surrender() {
  if (co_await ConfirmDuringWar(app::Term("Gvg/DialogConfirmSurrender")))
    WebuSocketManager::Instance().Send(to_server::Surrender{});
}

}  // namespace gvg
