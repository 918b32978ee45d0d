#include "features/gvg/field/objects/player_controller.h"

#include "assets/resource_context.h"
#include "engine/geometry/collider.h"
#include "engine/text/format.h"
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
constexpr float kPlayerHPRecoveryY = 5;
constexpr engine::Color kStunnedName{1, 0.92f, 0.02f, 1};

bool IsOnField(const Player& player) {
  return player.state != ePlayerState::Leave && player.state != ePlayerState::Dead;
}

// Interpolates on the shorter way round the circle.
float MixAngles(float from, float to, float share) { return from + std::remainder(to - from, 360.f) * share; }

}  // namespace

void PlayerController::Initialize(const ConstPlayerPtr& shown, InfoPlate& label, GvGEffectController& controller) {
  player = shown;
  plate = label;
  effects = controller;
  view->properties.Set("_BaseColor", IconColor(player->team));
  plate->ShowGuild(&WarSgl::Instance().GetWar()->TeamOf(player->team).guildInfo);
  player->warSetPosAction = [this] {
    LookAt(MapUtil::PosToVector3(player->targetPos));
    moveStarts.OnNext({});
  };
  player->stoppedAction = [this] {
    FaceBattle();
    stops.OnNext({});
  };
  player->changeJob = [this] { ShowInfo(); };
  SetCurrentPos();
  ShowInfo();
}

void PlayerController::Destroyed() {
  ShowDash(false);
  if (plate) plate->Object().Destroy();
  if (player) player->warSetPosAction = player->stoppedAction = player->changeJob = {};
}

void PlayerController::ShowInfo() {
  plate->ShowIcon(assets::ResourceContext::Instance().JobIcon(static_cast<uint32_t>(player->job)));
  loading = LoadModel().Owned();
}

engine::Task<> PlayerController::LoadModel() {
  const WarModel loaded = co_await WarModels::LoadPlayerAsync(*player);
  ShowDash(false);
  if (model) model->Destroy();
  model = loaded.Place(Object());
  if (auto* const animator = model->GetInChildren<engine::Animator>())
    animator->SetController(figures::LoadAnimatorController(engine::Format(kCharacterAnimFormat, 0)));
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
  // The model stands still after the war, so players on their way never arrive.
  const bool walks = !player->isStopped && !WarSgl::Instance().resultInfo;
  const bool dashes = walks && player->isDash;
  animator->SetBool("Run", walks);
  animator->SetBool("Dash", dashes);
  animator->SetBool("Down", player->isStopped && player->state == ePlayerState::Dead);
  ShowDash(dashes && model->IsActive());
}

void PlayerController::ShowDash(bool dashes) {
  if (std::exchange(isDashing, dashes) == dashes) return;
  if (const auto ended = std::exchange(dashEffect, nullptr)) ended->RequestStopTrigger();
  if (!dashes) return;
  const auto node = [this](std::string_view name) -> engine::SceneObject& {
    auto* const found = model->FindRecursively(name);
    return found ? *found : *model;
  };
  dashEffect = effects->PlayDashEffect(node("hip"), node("root"), WarSgl::Instance().IsMe(player->playerNo));
}

// Turns a fighter who has arrived towards the battle.
void PlayerController::FaceBattle() {
  const auto battle = WarSgl::Instance().GetWar()->FindBattle(player->battleId);
  if (battle) LookAt(MapUtil::PosToVector3(battle->battleFieldPos));
}

// The own side sees enemies only nearby. Hidden players can't be touched.
void PlayerController::LateUpdate() {
  if (!player) return;
  const auto own = WarSgl::Instance().GetPlayer();
  const bool isSeen =
      own && (player->team == own->team || IsSeenBy(*WarSgl::Instance().GetWar(), own->team, player->nowPos));
  if (model) model->SetActive(isSeen);
  view->Object().SetActive(isSeen);
  Object().Get<engine::BoxCollider>()->SetEnabled(isSeen);

  plate->ShowName(player->name);
  plate->SetNameColor(player->stunPenaltySec > 0 ? kStunnedName : engine::kWhite);
  std::vector<LifeStatus> lives;
  for (const BasicStatus& status : player->deck.GetBasicStatuses()) lives.push_back(status.hp);
  const int change = plate->ShowHp(lives, HpColor(player->team));
  if (change > 0 && isSeen)
    effects->PlayEffect(kGvGEffect02Id, 3, Object().Transform().Position() + glm::vec3(0, kPlayerHPRecoveryY, 0));
  plate->Follow(Object(), kPlateHeight, isSeen);
}

}  // namespace gvg
