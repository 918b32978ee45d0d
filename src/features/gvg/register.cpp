#include "features/gvg/register.h"

#include "engine/graphics/lighting.h"
#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/battle/stage/map/battle_stage_effect_view.h"
#include "features/gvg/bidding/gvg_bidding_root_behaviour.h"
#include "features/gvg/field/gvg_field_root_behaviour.h"
#include "features/gvg/practice/gvg_training_root_behaviour.h"
#include "figures/data/prefab.h"

namespace gvg {

void Register() {
  figures::RegisterFigureComponents();
  engine::RegisterComponents<battle::BattleStageEffectView, engine::Light>();
  engine::Scenes::Register("gvg_bidding", [] { engine::Build<GvGBiddingRootBehaviour>(); });
  engine::Scenes::Register("gvg_training", [] { engine::Build<GvGTrainingRootBehaviour>(); });
  engine::Scenes::Register("gvg_field", [] { engine::Build<GvGFieldRootBehaviour>(); });
}

}  // namespace gvg
