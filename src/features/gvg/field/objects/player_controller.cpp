#include "features/gvg/field/objects/player_controller.h"

#include "assets/resources/resource_context.h"
#include "engine/values/mix.h"
#include "features/gvg/field/client_const.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/field/rules/sight.h"
#include "features/gvg/field/war_models.h"
#include "features/gvg/session/war_sgl.h"
#include "figures/data/motion.h"

namespace gvg {
namespace {

constexpr float kPlateHeight = 22;
constexpr float kTurnsPerSecond = 5;

bool IsOnField(const Player& player) {
  return player.state != ePlayerState::Leave && player.state != ePlayerState::Dead;
}

// The shorter way round.
float MixAngles(float from, float to, float share) { return from + std::remainder(to - from, 360.f) * share; }

}  // namespace

void PlayerController::Initialize(const PlayerPtr& shown, InfoPlate& label) {
  player = shown;
  plate = label;
  player->warSetPosAction = [this] {
    LookAt(MapUtil::PosToVector3(player->targetPos));
    moveStarts.OnNext({});
  };
  player->stoppedAction = [this] { stops.OnNext({}); };
  player->changeJob = [this] { ShowInfo(); };
  SetCurrentPos();
  ShowInfo();
}

void PlayerController::Destroyed() {
  if (plate) plate->Object().Destroy();
  if (player) player->warSetPosAction = player->stoppedAction = player->changeJob = {};
}

void PlayerController::ShowInfo() {
  plate->ShowName(player->name);
  plate->ShowIcon(assets::ResourceContext::Instance().JobIcon(static_cast<uint32_t>(player->job)));
  loading = LoadModel();
  Run(loading);
}

engine::Task<> PlayerController::LoadModel() {
  const WarModel loaded = co_await WarModels::LoadPlayerAsync(*player);
  if (model) model->Destroy();
  model = loaded.Place(Object());
  if (auto* const animator = model->GetInChildren<engine::Animator>())
    animator->SetController(figures::LoadAnimatorController("632000000"));
}

void PlayerController::SetCurrentPos() { Object().Transform().SetPosition(MapUtil::PosToVector3(player->nowPos)); }

void PlayerController::LookAt(const glm::vec3& point) {
  const glm::vec3 way = point - Object().Transform().Position();
  fromYaw = MixAngles(fromYaw, toYaw, std::min(turned, 1.f));
  toYaw = way.x == 0 && way.z == 0 ? 0 : glm::degrees(std::atan2(way.x, way.z));
  turned = 0;
}

void PlayerController::Update() {
  if (!player) return;
  if (IsOnField(*player)) SetCurrentPos();
  if (model) {
    Turn();
    Animate();
  }
}

void PlayerController::Turn() {
  if (turned > 1) return;
  turned += kTurnsPerSecond * static_cast<float>(engine::FrameLoop::Current().Time().delta);
  model->Transform().SetLocalAngles({0, MixAngles(fromYaw, toYaw, std::min(turned, 1.f)), 0});
}

void PlayerController::Animate() {
  auto* const animator = model->GetInChildren<engine::Animator>();
  if (!animator) return;
  animator->SetBool("Run", !player->isStopped);
  animator->SetBool("Dash", !player->isStopped && player->isDash);
  animator->SetBool("Down", player->isStopped && player->state == ePlayerState::Dead);
}

// Enemies are seen only near the own side.
void PlayerController::LateUpdate() {
  if (!player) return;
  const auto own = WarSgl::Instance().GetPlayer();
  const bool isSeen =
      own && (player->team == own->team || IsSeenBy(*WarSgl::Instance().GetWar(), own->team, player->nowPos));
  if (model) model->SetActive(isSeen);

  std::vector<float> rates;
  int sum = 0;
  for (const BasicStatus& status : player->deck.GetBasicStatuses()) {
    if (!status.IsDisabled()) rates.push_back(status.hp.Rate());
    sum += status.hp.current;
  }
  plate->ShowHp(rates, sum, HpColor(player->team));
  plate->Follow(Object(), kPlateHeight, isSeen);
}

}  // namespace gvg
