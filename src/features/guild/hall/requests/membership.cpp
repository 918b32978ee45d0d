#include "features/guild/hall/requests/membership.h"

#include <algorithm>

#include "app/busy/shared_interactable_mask.h"
#include "app/context/guild_context.h"
#include "engine/task/waits.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/guild/hall/rules/guild_args.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "net/api/guild_api.h"
#include "net/cache_latest_api_result.h"
#include "net/errors/guild_error_dialog.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_system.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "scene/navigation/router.h"
#include "scene/navigation/transition.h"
#include "scene/window/window.h"
#include "ui/messages/follow_others.h"
#include "ui/messages/notify_listener.h"

namespace guild {
namespace {

using engine::Task;

constexpr std::string_view kForOthers[] = {"guild_management_office", "guild_search", "guild_formed_before",
                                           "guild_notjoined_top"};

// Waits until the present screen has finished. If the player joined or left with a button of that screen, it shows its
// own message and opens the next screen itself.
Task<> UntilScreenIsDone() {
  bool hasDialog = false;
  const rx::Guard watch(scene::Window::Instance().ObserveDialogActiveChanged().Subscribe(
      [&hasDialog](bool isActive) { hasDialog = isActive; }));
  co_await scene::Router::UntilArrived();
  constexpr int kCalmFrames = 10;
  int calm = 0;
  co_await engine::Until([&] {
    const bool isBusy = hasDialog || app::SharedInteractableMask::Instance().Mask() != app::InteractableMask::None;
    calm = isBusy ? 0 : calm + 1;
    return calm > kCalmFrames || net::GuildErrorDialog::IsNoMemberOpen();
  });
}

Task<> LeadIn() {
  const auto arg = std::make_shared<GuildJoinedTopArgs>();
  arg->isFromGuildBefore = true;
  arg->beforePower = character::TotalFightingPower();
  co_await net::GuildFacilityApi::ListAsync(/*isAllowNoMember=*/true).UntilAnswered();
  co_await UntilScreenIsDone();
  if (std::ranges::count(kForOthers, scene::Router::Instance().Histories().back()->name) > 0)
    co_return scene::Transition::Next("guild_joined_top", arg);
  co_await net::GuildApi::DetailAsync().UntilAnswered();  // updates the menu's badge
}

// A party can't enter a guild's stage after its leader has left the guild.
Task<> GiveUpGuildStage() {
  constexpr std::array kOfGuilds{proto::ContentsType::GuildDungeon, proto::ContentsType::HolyBeast,
                                 proto::ContentsType::GvE};
  auto& party = social::party::CurrentParty::Get();
  if (!party.IsInRoom() || !party.IsLeader()) co_return;
  const auto room = party.CurrentRoom();
  const auto stage = master::Find<pmaster::Stage>(room->Property().StageId());
  if (!stage || std::ranges::count(kOfGuilds, master::GetContentType(*stage)) == 0) co_return;
  room->SetStageId(0);
  room->SetRaidId(0);
  room->SetGuildId(0);
  co_await party.UpdateRoomPropertyAsync();
}

// Tells whether a notice means that the player's own guild record has changed.
bool IsAboutOwnRecord(const ui::NotifyValue& notice) {
  using Notice = proto::PushNotificationGenericType;
  constexpr Notice::Enum kKinds[] = {Notice::GuildAddRequestApproval, Notice::GuildMaster, Notice::GuildSubMaster,
                                     Notice::GuildExcluded, Notice::GuildChangeName};
  return std::ranges::count(kKinds, notice.type) > 0;
}

}  // namespace

Task<> TellAndGoHome() {
  co_await net::GuildErrorDialog::NoMember();
  scene::Transition::Jump("field_normal");
}

Task<> LeadOut() {
  co_await UntilScreenIsDone();
  co_await TellAndGoHome();
}

Membership::Membership() {
  RunOn(ui::NotifyListener::Instance().NotifyAsObservable().Where(IsAboutOwnRecord), &ui::UpdateStoredData);
  subscriptions << app::GuildContext::ObserveOwnId().Skip(1).Subscribe([this](uint64_t guildId) { Follow(guildId); });
}

void Membership::Follow(uint64_t guildId) {
  Run(GiveUpGuildStage());
  // The cached replies belong to the former guild.
  net::CacheLatestApiResult<proto::GuildFacilityList>::Instance().Clear();
  net::CacheLatestApiResult<proto::GuildPersonalMissionResult>::Instance().Clear();
  net::CacheLatestApiResult<proto::GuildSharedMissionResult>::Instance().Clear();
  leading = guildId == 0 ? rx::Disposable() : LeadIn().Owned();
}

}  // namespace guild
