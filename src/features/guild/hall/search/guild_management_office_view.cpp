#include "features/guild/hall/search/guild_management_office_view.h"

#include "features/character/details/rules/player_progress.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "net/api/guild_api.h"
#include "proto/guild_contents.pb.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace guild {
namespace {

void JumpIfOpened(const char* scene) {
  if (!character::IsGuildOpened(app::StoredContext::Instance())) {
    ui::OpenOk(app::Term("Guild/GuildNotOpenedDescription"));
    return;
  }
  scene::Transition::Jump(scene);
}

}  // namespace

void GuildManagementOfficeView::Created() {
  subscriptions << buttonSearch->ObserveClick().Subscribe([](auto) { JumpIfOpened("guild_search"); });
  subscriptions << buttonFormed->ObserveClick().Subscribe([](auto) { JumpIfOpened("guild_formed_before"); });
}

engine::Task<> GuildManagementOfficeView::ShowPowerDialog(uint32_t beforePower) {
  co_await net::GuildFacilityApi::ListAsync(/*isAllowNoMember=*/true);  // the facilities affect the combat power
  const uint32_t power = character::ParameterFactory::CreateByTotal({.useCache = true})->Power();
  ui::GeneralMessage::Instance().ChangeFightingPower(static_cast<int>(beforePower), static_cast<int>(power));
}

}  // namespace guild
