#include "features/gvg/bidding/war_entry.h"

#include "audio/se_helper.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/gvg/field/gvg_field_root_behaviour.h"
#include "features/gvg/session/gvg_state.h"
#include "features/gvg/session/war_sgl.h"
#include "features/social/party/grpc_manager.h"
#include "scene/navigation/transition.h"

namespace gvg {

bool WarEntry::IsTooStrong(uint32_t limitCp) {
  return limitCp != 0 && character::ParameterFactory::CreateByTotal({.useCache = true})->Power() > limitCp;
}

const char* WarEntry::PartyObstacle(const char* inParty, const char* searching) {
  using social::party::GrpcManager;
  if (GrpcManager::IsInRoom()) return inParty;
  return GrpcManager::IsInRoomOrMatching() ? searching : nullptr;
}

void WarEntry::Enter(uint32_t battleFieldId) {
  audio::SeHelper::Ok();
  if (WarSgl::Instance().resultInfo) GvGState::LeaveWar();  // the last war on that field, or on another
  scene::Transition::Jump("gvg_field", std::make_shared<GvGFieldSceneArgs>(battleFieldId));
}

}  // namespace gvg
