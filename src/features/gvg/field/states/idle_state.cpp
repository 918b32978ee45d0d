#include "features/gvg/field/states/idle_state.h"

#include "engine/scene/scene_object.h"
#include "features/gvg/field/states/build_state.h"
#include "features/gvg/field/states/show_full_map_state.h"
#include "features/gvg/session/webu_socket_manager.h"

namespace gvg {
namespace {

template <class T>
const T* FirstOf(const UserInput::Hits& hits) {
  for (const engine::Hit& hit : hits) {
    if (const T* const found = hit.collider->Object().Get<T>()) return found;
  }
  return nullptr;
}

// Under the finger, battles come first, then their fighters, then other objects.
std::optional<ActionTarget> FindTarget(const UserInput::Hits& hits) {
  using enum eActionTargetType;
  if (const auto* icon = FirstOf<BattleIcon>(hits)) return {{Battle, icon->GetBattle()->battleId}};
  const auto* const figure = FirstOf<PlayerController>(hits);
  if (figure && !WarSgl::Instance().IsMe(figure->GetPlayer()->playerNo))
    return {{Player, figure->GetPlayer()->playerNo}};
  if (const auto* base = FirstOf<BaseObject>(hits)) return {{Facility, base->GetFacility()->facilityId}};
  if (const auto* beast = FirstOf<BeastObject>(hits)) return {{Beast, beast->GetBeast()->beastId}};
  return std::nullopt;
}

}  // namespace

void IdleState::OnStateEnter() {
  disposable << userInput->OnHitRaycast().Subscribe([this](const auto& hits) { OnHitRaycast(hits); });
  disposable << uiManager->OnClickBuild().Subscribe([this](eMapObjType type) {
    move->ResetRoutePaths();  // the player must stand still to build
    ChangeState<BuildState>(type);
  });
  disposable << uiManager->OnClickShowFullMap().Subscribe([this](auto) { ChangeState<ShowFullMapState>(); });
  disposable << uiManager->OnClickDash().Subscribe(
      [](auto) { WebuSocketManager::Instance().Send(to_server::Dash{!WarSgl::Instance().GetPlayer()->isDash}); });
  disposable << joystick->ObserveHold().Subscribe([this](auto) { actionButton->Hide(); });
  joystick->SetLock(false);
  move->SetAudible(true);
  // Reopens the map that was open before a battle.
  if (WarSgl::Instance().showMapType == eShowMapType::Edit) ChangeState<ShowFullMapState>();
}

void IdleState::OnStateExit() {
  move->SetAudible(false);
  joystick->SetLock(true);
  actionButton->Hide();
}

// A tap on something that offers no action from here leads there, like a tap on the ground.
void IdleState::OnHitRaycast(const UserInput::Hits& hits) const {
  const auto target = FindTarget(hits);
  if (!target) actionButton->Hide();
  const bool isWayPoint = target && !actionButton->Show(*target);
  if (isWayPoint || hits.front().collider->Object().Name() == kFieldTapName) move->OnTap(hits.front().point);
}

}  // namespace gvg
