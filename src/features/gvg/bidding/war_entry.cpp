#include "features/gvg/bidding/war_entry.h"

#include "audio/se_helper.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/gvg/field/gvg_field_root_behaviour.h"
#include "features/gvg/session/gvg_state.h"
#include "features/gvg/session/war_sgl.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"

namespace gvg {

bool WarEntry::IsTooStrong(uint32_t limitCp) {
  return limitCp != 0 && character::ParameterFactory::CreateByTotal({.useCache = true})->Power() > limitCp;
}

engine::Task<bool> WarEntry::LeaveParty(app::LocalizedFormatString inParty, app::LocalizedFormatString searching) {
  using app::Term;
  using social::party::GrpcManager;
  if (!GrpcManager::IsInRoomOrMatching()) co_return true;
  const bool isAgreed = co_await (GrpcManager::IsInRoom() ? ui::Confirm(inParty, Term("Party/LeaveButtonOK"))
                                                          : ui::Confirm(searching, Term("Dungeon/AutoMatchingStop")));
  if (!isAgreed) co_return false;
  if (!GrpcManager::IsInRoomOrMatching()) co_return true;  // the party or search has ended meanwhile
  auto& party = GrpcManager::Instance().Party();
  // A leader may be looking for more members.
  if (co_await party.AutoMatchingEndAsync() && (!party.IsInRoom() || co_await party.LeaveRoomAsync())) co_return true;
  co_await ui::Inform(Term("Party/LeaveFailed"));
  co_return false;
}

void WarEntry::Enter(uint32_t battleFieldId) {
  audio::SeHelper::Ok();
  // Withdraws open applications: a party that accepted one would wait for the player until the war is over.
  auto& party = social::party::GrpcManager::Instance().Party();
  if (!party.IsInRoom()) party.Disconnect();
  if (WarSgl::Instance().resultInfo) GvGState::LeaveWar();  // leaves the previous war, on this or another field
  scene::Transition::Jump("gvg_field", std::make_shared<GvGFieldSceneArgs>(battleFieldId));
}

}  // namespace gvg
