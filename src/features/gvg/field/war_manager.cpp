#include "features/gvg/field/war_manager.h"

#include "audio/sound.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"

namespace gvg {
namespace {

constexpr int kRespawnSe = 10487, kDangerSe = 10479, kDamageSe = 10481;

struct Production {
  eMapObjType producer;
  int32_t BuildingMaterial::* material;
  int effect, sound;
};
constexpr Production kProductions[] = {{eMapObjType::Lumber, &BuildingMaterial::lumber, 20, 10486},
                                       {eMapObjType::BrokeStone, &BuildingMaterial::stone, 21, 10485},
                                       {eMapObjType::Ironworks, &BuildingMaterial::iron, 22, 10484}};

bool MayOrder(const Player& player) {
  return player.exitPenaltySec < 1 && player.deathPenaltySec < 1 && player.battleId == kNoneBattleId;
}

}  // namespace

void WarManager::Initialize(MapObjBuilder& builder) {
  auto& server = WebuSocketManager::Instance();
  const auto& own = WarSgl::Instance();
  objects = builder;
  HideTapIcon();
  InitializeMap();
  subscriptions << builder.ObserveChanged().Subscribe([this](auto) { InitializeMap(); });
  subscriptions << server.On<from_server::WarStart>().Subscribe([this](const auto&) { InitializeMap(); });
  subscriptions << server.On<from_server::SyncMaterial>().Subscribe([this](const auto&) { ShowProduction(); });
  subscriptions << server.On<from_server::Respawn>().Subscribe([&own](const auto& respawn) {
    if (own.IsMe(respawn.playerNo)) audio::Sound::Instance().PlaySE(kRespawnSe);
  });
  // After a battle, in which the model may still have the player.
  if (own.GetPlayer()->battleId != kNoneBattleId && !server.IsDisconnected()) server.Send(to_server::BattleExit{});
}

void WarManager::InitializeMap() {
  const auto& own = WarSgl::Instance();
  astar = std::make_unique<AStarPathfinding>(*own.GetWar(), own.GetPlayer()->team);
}

void WarManager::SendPosition(const glm::vec3& target) const {
  if (MayOrder(*WarSgl::Instance().GetPlayer()))
    WebuSocketManager::Instance().Send(to_server::FieldTap{MapUtil::ToPos(target)});
}

void WarManager::SendDash(bool enable) const {
  if (MayOrder(*WarSgl::Instance().GetPlayer())) WebuSocketManager::Instance().Send(to_server::Dash{enable});
}

void WarManager::SetTapIcon(const glm::vec3& point) {
  tapIcon->Transform().SetPosition({point.x, 0.5f, point.z});
  tapIcon->SetActive(true);
}

// The first frame only stores the materials that the side already has.
void WarManager::ShowProduction() {
  const auto& own = WarSgl::Instance();
  const BuildingMaterial held = own.GetTeam().holdingMaterials;
  const auto before = std::exchange(beforeMaterials, held);
  for (const auto& [producer, material, effect, sound] : kProductions) {
    if (!before || (*before).*material >= held.*material) continue;
    bool isHeard = false;
    for (const auto& [id, facility] : own.GetWar()->facilities) {
      if (facility->mapObjType != producer || facility->occupiedTeam != own.GetPlayer()->team) continue;
      objects->Effects().PlayEffect(kGvGEffect01Id, effect, *facility);
      isHeard = isHeard || MapUtil::IsInCameraScreen(MapUtil::GetPositionFromCell(facility->cellId));
    }
    if (isHeard) audio::Sound::Instance().PlaySE(sound);
  }
}

int WarManager::FindAlarm() const {
  const War& war = *WarSgl::Instance().GetWar();
  if (war.state == eWarState::WarIsOver) return 0;
  int alarm = 0;
  for (const auto& [id, facility] : war.facilities) {
    if (facility->hp <= 0 || !facility->HasHp()) continue;
    const float left = static_cast<float>(facility->hp) / static_cast<float>(facility->maxHp);
    if (left > 0.5f || !MapUtil::IsInCameraScreen(MapUtil::GetPositionFromCell(facility->cellId))) continue;
    if (left <= 0.2f) return kDangerSe;
    alarm = kDamageSe;
  }
  return alarm;
}

void WarManager::Update() {
  if (!astar || !WarSgl::Instance().GetWar()) return;
  const int alarm = FindAlarm();
  const bool isWorse = alarm != 0 && (playingSe == 0 || (alarm == kDangerSe && playingSe == kDamageSe));
  if (alarm != 0 && !isWorse) return;
  playingSePlayback.Stop();
  playingSe = alarm;
  if (alarm != 0) playingSePlayback = audio::Sound::Instance().PlaySE(alarm);
}

}  // namespace gvg
