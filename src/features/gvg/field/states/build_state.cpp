#include "features/gvg/field/states/build_state.h"

#include "engine/graphics/renderer.h"
#include "engine/rx/time.h"
#include "features/gvg/field/rules/build_check.h"
#include "features/gvg/field/states/idle_state.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "features/gvg/war/rules/war_texts.h"
#include "scene/back_key_event.h"

namespace gvg {

void BuildState::OnStateEnter(eMapObjType type) {
  const auto& own = WarSgl::Instance();
  const auto player = own.GetPlayer();
  const auto site = type == eMapObjType::Wall ? BuildCheck::FindWallSite(*own.GetWar(), *player) : ConstFacilityPtr();
  buildObjectType = type;
  buildCellId = -1;
  rotate = site ? (site->rotate + 360) % 360 : 0;
  refusal.reset();
  preview = stage->Objects().MakePreview(type, rotate + (own.IsTurned() ? 180 : 0));

  menu->SetMovable(!site);
  auto& server = WebuSocketManager::Instance();
  server.Send(to_server::FieldTap{player->nowPos});  // stops the player
  disposable << menu->ObserveBuild().Subscribe([this](auto) { Build(); });
  disposable << menu->CancelButton().ObserveClick().Subscribe([this](auto) { ChangeState<IdleState>(); });
  disposable << scene::BackKeyEvent::RedirectTo(menu->CancelButton());
  disposable << uiManager->OnClickBuild().Subscribe([this](auto) { ChangeState<IdleState>(); });
  disposable << server.On<from_server::Construction>().Subscribe([this](const auto& built) { OnReceive(built); });
  // Players come and go, and others build.
  disposable << rx::Interval(0.5).Subscribe([this](auto) {
    if (WarSgl::Instance().GetPlayer()) CheckSite();
  });
  if (site) {
    BuildPosition(MapUtil::GetPositionFromCell(site->cellId));
    if (!refusal) return;
    WarSgl::Instance().EnqueueMessage(*refusal);
    ChangeState<IdleState>();  // a wall has no other place
    return;
  }
  disposable << userInput->OnDragRaycast().Subscribe([this](const auto& point) { BuildPosition(point); });
  BuildPosition(MapUtil::PosToVector3(player->nowPos));
}

void BuildState::OnStateExit() {
  menu->Hide();
  if (preview) preview->Destroy();
}

void BuildState::BuildPosition(const glm::vec3& point) {
  const Cell cell = MapUtil::GetCellFromPosition(point);
  const int cellId = MapUtil::GetCellIdFromIndex(cell);
  if (!MapUtil::IsInField(cell) || cellId == buildCellId) return;
  buildCellId = cellId;
  preview->Transform().SetPosition(MapUtil::GetPositionFromCell(cellId));
  CheckSite();
}

void BuildState::CheckSite() {
  const auto& own = WarSgl::Instance();
  refusal = BuildCheck::Refusal(*own.GetWar(), *own.GetPlayer(), stage->Manager().Astar(), buildObjectType, buildCellId,
                                rotate);
  for (auto* const renderer : preview->GetAllInChildren<engine::MeshRenderer>())
    renderer->properties.Set("_Alpha", refusal ? 0.3f : 0.8f);
  std::optional<std::string> reason;
  if (refusal) reason = GeneralMessageText(*refusal).value_or("");
  menu->Show(MapUtil::GetPositionFromCell(buildCellId), reason);
}

// Leaves the state if another player has built this wall, or if the side has reached the limit for these buildings.
void BuildState::OnReceive(const from_server::Construction& built) {
  const auto& own = WarSgl::Instance();
  const bool isTaken =
      buildObjectType == eMapObjType::Wall && built.type == buildObjectType && built.cellId == buildCellId;
  if (isTaken) WarSgl::Instance().EnqueueMessage(WarSgl::Message::CouldNotBuildBarrier);
  if (isTaken || BuildCheck::Remaining(*own.GetWar(), own.GetPlayer()->team, buildObjectType) <= 0)
    ChangeState<IdleState>();
}

void BuildState::Build() {
  WebuSocketManager::Instance().SendConstruction(buildObjectType, buildCellId, rotate);
  ChangeState<IdleState>();
}

}  // namespace gvg
