#include "features/guild/dungeon/dungeon_guild_root_behaviour.h"

#include "audio/bgm_helper.h"
#include "audio/se_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/rules/next_day.h"
#include "features/dungeons/modes/mode_screen.h"
#include "features/guild/dungeon/dungeon_guild_reset_dialog.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/guild/raid/raid_lobby.h"
#include "net/api/guild_api.h"
#include "net/api/guild_contents_api.h"
#include "net/errors/api_error_code.h"
#include "net/errors/proto_error.h"
#include "pmaster/contents.pb.h"
#include "scene/tutorials/tutorial_context.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace guild {

using app::Term;
using engine::Task;
using net::ApiErrorCode;
using net::DungeonGuildApi;

Task<> DungeonGuildRootBehaviour::StartAsync(scene::Scene& scene) {
  arg = dungeons::DungeonArgOf(scene, dungeons::DungeonType::Guild);
  co_await LoadOwnGuild();
  if (!co_await Load()) throw engine::Cancelled();  // leads back, as there is no header yet
  constexpr auto kTutorial = proto::FunctionalTutorialID::GuildDungeon;
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = dungeon.content->Name(), .help = kTutorial});
  audio::BgmHelper::PlayById(dungeon.content->Master().bgm_id());
  OpenAreas();

  RunOn(areaListView->SelectDungeonArea(), [this](const dungeons::AreaPtr& area) { return OpenArea(area); });
  RunOn(areaDetailView->OnClickStartObservable(), [this] { return Start(); });
  RunOn(areaDetailView->OnClickResetObservable(), [this] { return Reset(); });
  RunOn(areaDetailView->OnClickGiveupObservable(), [this] { return Giveup(); });
  subscriptions << areaDetailView->ObserveBossGroup().Subscribe([this](const BossGroupPtr& group) {
    if (group) arg->viewStageId = group->ViewDungeonStage()->Id();
  });
  RunOn(common::ObserveNextDay(), [this] { return Reload(net::RequestOption::UntilAnswered); });
  subscriptions << FollowOwnGuild([this] { return Reload(net::RequestOption::InBackground); });
  scene.Run(scene::TutorialContext::LaunchIfNotDone(kTutorial));
}

Task<bool> DungeonGuildRootBehaviour::Load(net::RequestOption option) {
  const TopPtr reply = co_await DungeonGuildApi::ListAsync().With(option);
  if (ApiErrorCode::Get(reply->error()) != ApiErrorCode::None) co_return false;
  SetGuildDungeonTop(reply);
  co_return true;
}

void DungeonGuildRootBehaviour::SetGuildDungeonTop(const TopPtr& value) {
  top = value;
  dungeon = FindGuildDungeon(arg->contentsId, *top);
}

Task<> DungeonGuildRootBehaviour::Reload(net::RequestOption option) {
  if (!co_await Load(option)) co_return;
  if (!areaDetailView->Object().IsActive()) co_return ShowList(0, areaListView->GetScrollPosition());
  const auto area = ToGuildArea(FindArea(dungeon.areas, areaDetailView->Area()->Id()));
  if (!area) co_return co_await ReturnToList();
  const auto& selected = areaDetailView->SelectedBossGroup();
  areaDetailView->SetDungeonArea(area, selected ? area->FindBossGroup(selected->Id()) : nullptr);
}

// ---- areas

void DungeonGuildRootBehaviour::OpenAreas() {
  ShowList(arg->viewAreaId, arg->scrollPosition);
  if (const auto area = FindArea(dungeon.areas, arg->viewAreaId)) ShowArea(ToGuildArea(area));
}

void DungeonGuildRootBehaviour::ShowList(uint32_t areaId, glm::vec2 scrollPosition) {
  areaDetailView->Object().SetActive(false);
  areaListView->Object().SetActive(true);
  dungeons::DungeonAreaList list(dungeon.areas);
  list.description = dungeon.content->DetailDescription();
  list.targetScrollPosition = scrollPosition;
  areaListView->SetDungeonAreaList(list);
  if (scrollPosition == glm::vec2(0)) areaListView->MoveToTargetId(areaId);
}

Task<> DungeonGuildRootBehaviour::OpenArea(dungeons::AreaPtr area) {
  arg->scrollPosition = areaListView->GetScrollPosition();
  if (!co_await Load()) co_return;
  if (const auto current = FindArea(dungeon.areas, area->Id())) ShowArea(ToGuildArea(current));
}

void DungeonGuildRootBehaviour::ShowArea(const GuildAreaPtr& area) {
  arg->viewAreaId = area->Id();
  areaListView->Object().SetActive(false);
  areaDetailView->Object().SetActive(true);
  areaDetailView->SetDungeonArea(area, area->GetDefaultViewBossGroup(arg->viewGuildDungeonId));
  header->BackButton().ClearInteruptAction();
  header->BackButton().AddInteruptAction([this] { Run(ReturnToList()); });
}

// The list shows the old state until the new one is loaded.
Task<> DungeonGuildRootBehaviour::ReturnToList() {
  arg->viewAreaId = 0;
  ShowList(0, arg->scrollPosition);
  co_await Reload();
}

// ---- opening, resetting and giving up

Task<> DungeonGuildRootBehaviour::Start() {
  const BossGroupPtr group = areaDetailView->SelectedBossGroup();
  audio::SeHelper::StrongSelect();
  if (!group || !co_await LeadParty()) co_return;
  uint32_t raidId = group->RaidId();
  if (!group->IsRaidRunning()) {
    const TopPtr reply = co_await DungeonGuildApi::Open(group->Id());
    const auto raid = reply->guild_dungeon_raid().find(group->Id());
    if (ApiErrorCode::Get(reply->error()) != ApiErrorCode::None || raid == reply->guild_dungeon_raid().end())
      co_return co_await ShowResult(reply, {});
    raidId = raid->second.guild_dungeon().raid_id();
  }
  JumpRaidLobby(group->ViewDungeonStage()->Id(), raidId);
}

Task<> DungeonGuildRootBehaviour::Reset() {
  const std::shared_ptr<const proto::GuildDetail> detail = GuildUtils::OwnGuild();
  const auto guild = std::shared_ptr<const pmisc::Guild>(detail, &detail->guild());
  const auto ids = co_await DungeonGuildResetDialogView::Ask(areaDetailView->Area(), guild);
  if (!ids.empty()) co_await ShowResult(co_await DungeonGuildApi::Reset(ids), Term("Dungeon/GuildResetComplete"));
}

Task<> DungeonGuildRootBehaviour::Giveup() {
  const BossGroupPtr group = areaDetailView->SelectedBossGroup();
  if (!group || !co_await ui::Confirm(Term("Dungeon/GuildDungeonGiveupConfirm", group->GetName()))) co_return;
  co_await ShowResult(co_await DungeonGuildApi::Retier(group->Id()),
                      Term("Dungeon/GuildDungeonGiveupComplete", group->GetName()));
}

// After a refusal the state is loaded again, because another member was probably faster.
Task<> DungeonGuildRootBehaviour::ShowResult(TopPtr reply, std::string message) {
  const auto code = ApiErrorCode::Get(reply->error());
  if (code == ApiErrorCode::NoGuildMemberError && !co_await Load()) co_return;
  if (code == ApiErrorCode::None || code == ApiErrorCode::GuildDungeonAlreadyResetError) {
    if (!message.empty()) ui::GeneralMessage::Instance().PostFront(message);
  } else {
    co_await ui::Inform(net::ErrorFormatter::Api().Format(reply->error()));
  }
  if (code == ApiErrorCode::None)
    SetGuildDungeonTop(reply);
  else if (!co_await Load())
    co_return;
  const auto area = FindArea(dungeon.areas, areaDetailView->Area()->Id());
  area ? ShowArea(ToGuildArea(area)) : ShowList(0, arg->scrollPosition);
}

}  // namespace guild
