#include "features/gvg/field/objects/beast_object.h"

#include "engine/geometry/collider.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/field/rules/sight.h"
#include "features/gvg/session/war_sgl.h"

namespace gvg {

void BeastObject::Initialize(const ConstBeastPtr& shown, const WarModels& models) {
  beast = shown;
  model = models.Beast(beast->type).Place(Object());
  Object().Transform().SetPosition(MapUtil::GetPositionFromCell(beast->cellId));
  model->Transform().SetLocalAngles({0, WarSgl::Instance().IsTurned() ? 0.f : 180.f, 0});
}

void BeastObject::LateUpdate() {
  const auto& own = WarSgl::Instance();
  if (!beast) return;
  const bool isSeen = IsSeenBy(*own.GetWar(), own.GetPlayer()->team, GetPosFromCellId(beast->cellId));
  model->SetActive(isSeen);
  Object().Get<engine::BoxCollider>()->SetEnabled(isSeen);
}

}  // namespace gvg
