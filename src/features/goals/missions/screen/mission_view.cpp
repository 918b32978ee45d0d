/*
 * Runs the mission screen: its tabs, the list of the open tab, the bars below it and the badges.
 * LoadView must run once; it waits for the guild state, connects the events, builds the tabs and
 * opens the stored one. A tab change writes to `current`, which is shared with the caller, and
 * starts Reload, which shows the list through ShowList and then brings in the guild's lists.
 * Commands and rewards become actions in `requests`, and the changes they cause come back through
 * ObserveChanged as another Reload.
 */
#include "features/goals/missions/screen/mission_view.h"

#include "app/context/guild_context.h"
#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "audio/voice_helper.h"
#include "engine/errors.h"
#include "engine/text/names.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/header/rules/next_day.h"
#include "features/common/unlocks/content_transition.h"
#include "features/goals/missions/rules/mission_sort.h"
#include "master/queries/events.h"
#include "pmaster/event.pb.h"
#include "ui/tabs/tab_button_view.h"

namespace goals {

using app::Term;
using engine::Task;

Task<> MissionView::LoadView(std::shared_ptr<Mission> model, std::shared_ptr<MissionRestoreData> restore) {
  if (mission) throw engine::InvalidOperation("Already executed LoadView method");
  mission = std::move(model);
  current = std::move(restore);
  try {
    // Membership has to be known before the tabs are built, because SetupLeftButtonGroup asks for
    // it without waiting.
    co_await mission->Guild().IsInGuildAsync();
  } catch (const engine::Cancelled&) {
    // The player has seen the message. Only the guild's tabs are missing.
  }
  if (IsDestroyed()) co_return;
  Connect();
  SetupLeftButtonGroup();
  OpenRestoredTab();
}

void MissionView::Connect() {
  // Needs `mission`, so LoadView sets that before it calls Connect.
  actions.emplace(mission);
  RunOn(rx::Observable<Action>(requests), [](const Action& action) { return action(); });
  subscriptions << actions->ObserveChanged().Subscribe([this](auto) {
    // Passes on the present scroll position, so that the list doesn't jump to the top after each
    // received reward.
    if (!IsDestroyed()) loading = Reload(missionScrollList->GetScrollPosition()).Owned();
  });

  // Skip(1) drops the first id, so that only a later change of guild renews the screen.
  const auto otherGuild = app::GuildContext::ObserveOwnId().Skip(1).AsUnit();
  subscriptions << common::ObserveNextDay().Merge(otherGuild).Subscribe([this](auto) { loading = Renew().Owned(); });

  subscriptions << missionScrollList->ObserveCommands().Subscribe([this](const auto& command) { Handle(command); });
  subscriptions << sharedBottomView->TapOpenDialog().Subscribe([this](auto) { OpenSharedList(); });
  subscriptions << bottomView->ObserveReceiveAll().Subscribe(
      [this](auto) { requests.OnNext([this] { return ReceiveAll(); }); });
  const auto receive = [this](const MissionRewardData& reward) {
    // Captures a copy of the reward, because the action can outlive the reference that was passed
    // in.
    requests.OnNext([this, reward] { return actions->ReceiveRewards({reward}); });
  };
  subscriptions << bottomView->ObserveReceive().Subscribe(receive);
  subscriptions << importantBottomView->ObserveReceive().Subscribe(receive);
}

// ---- tabs

void MissionView::SetupLeftButtonGroup() {
  tabSubscriptions.Clear();
  tabs.clear();
  leftTabButtonGroup->Clear();
  // The stored type also decides which set of tabs the screen has: a season type gives only the
  // two season tabs, and any other type gives the rest.
  if (IsSeasonMission(current->type)) {
    AddTab(MissionType::SeasonDaily, 0, Term("Mission/LabelDaily"));
    AddTab(MissionType::SeasonWeekly, 0, Term("Mission/LabelWeekly"));
    return;
  }
  for (const auto* group : OpenEventMissionGroups()) AddTab(MissionType::Event, group->id(), master::GetName(*group));
  AddTab(MissionType::Daily, 0, Term("Mission/LabelDaily"));
  AddTab(MissionType::Important, 0, Term("Mission/LabelImportant"));
  if (mission->Guild().IsInGuild()) {
    AddTab(MissionType::GuildPersonal, 0, Term("Mission/LabelGuildOne"));
    AddTab(MissionType::GuildShared, 0, Term("Mission/LabelGuildAll"));
  }
  AddTab(MissionType::Advertising, 0, Term("Mission/LabelAdvertising"));
}

void MissionView::AddTab(MissionType type, uint32_t eventMissionGroupId, std::string name) {
  const auto node = std::make_shared<ui::TabButtonGroupNode>(std::move(name));
  // The handler runs long after AddTab has returned, so it captures the type and group by value. A
  // tap passes an empty position and thus starts at the top of the list.
  tabSubscriptions << node->onSelect.Subscribe([=, this](auto) { ChangeMissionTab(type, eventMissionGroupId, {}); });
  tabs.push_back({type, eventMissionGroupId, node});
  leftTabButtonGroup->AddNode(node);
  // The view can be looked up only after its node was added to the group.
  leftTabButtonGroup->FindView(node)->Object().SetName(engine::EnumName(type) + "Tab");
}

void MissionView::OpenRestoredTab() {
  const MissionRestoreData wanted = *current;
  auto tab = std::ranges::find_if(tabs, [&](const Tab& each) {
    // The group matters only for events. An event without a group id matches the first event tab.
    const bool isAnyGroup = wanted.eventMissionGroupId == 0 || wanted.type != MissionType::Event;
    return each.type == wanted.type && (isAnyGroup || each.eventMissionGroupId == wanted.eventMissionGroupId);
  });
  // Only event tabs, and the tab that replaces a missing one, restore their scroll position.
  const bool keepsPosition = tab == tabs.end() || wanted.type == MissionType::Event;
  // Chosen before a missing tab is replaced, because `tab` no longer tells afterwards whether the
  // wanted one was found.
  const glm::vec2 position = keepsPosition ? wanted.listLastPosition : glm::vec2();
  if (tab == tabs.end()) tab = std::ranges::find(tabs, MissionType::Daily, &Tab::type);
  // Season missions open their first tab, the daily one, even if the weekly one was stored.
  if (IsSeasonMission(wanted.type)) tab = tabs.begin();
  leftTabButtonGroup->SelectNode(tab->node, false);
  // Called directly, because the handler from AddTab would lose the position.
  ChangeMissionTab(tab->type, tab->eventMissionGroupId, position);
}

// Everything that opens a tab ends here. The new state goes into the shared restore data, so
// Reload and the Show methods read the tab from `current` and must run after this assignment.
void MissionView::ChangeMissionTab(MissionType type, uint32_t eventMissionGroupId, glm::vec2 position) {
  *current = {type, position, eventMissionGroupId};
  if (type == MissionType::Advertising) mission->ShowedAdvertisingBadge();
  if (const std::string voice = Mission::GetTabVoiceCue(type); !voice.empty()) audio::VoiceHelper::Play(voice);
  loading = Reload(position).Owned();
}

// ---- showing

Task<> MissionView::Reload(glm::vec2 position) {
  // Show the available list first, because the guild's lists may take long or fail.
  ShowList(position);
  // Looks at the tabs and not at the open one, because the badges of the guild tabs need the
  // guild's lists even while another tab is shown.
  const bool hadGuildTabs = std::ranges::any_of(tabs, IsGuildMission, &Tab::type);
  if (hadGuildTabs) {
    co_await mission->LoadGuildListsAsync();
    if (IsDestroyed()) co_return;
    // On other tabs only the badges depend on what was loaded, so their list isn't reset while the
    // player may be scrolling.
    IsGuildMission(current->type) ? ShowList(position) : UpdateBadges();
  }

  // Loading can reveal that the player is no longer in the guild; the tabs still come from the
  // earlier state.
  const bool hasLeftGuild = hadGuildTabs && !mission->Guild().IsInGuild();
  const bool isEventOver =
      current->type == MissionType::Event &&
      std::ranges::count(OpenEventMissionGroups(), current->eventMissionGroupId, &pmaster::EventMissionGroup::id) == 0;
  // The rebuild can't repeat forever: new tabs leave out the guild and the closed event, and
  // OpenRestoredTab falls back to Daily if the open tab is gone.
  if (!hasLeftGuild && !isEventOver) co_return;
  sharedListDialog.Clear();
  SetupLeftButtonGroup();
  // Has to stay the last step, because it assigns a new task to `loading`, which may hold this
  // one.
  OpenRestoredTab();
}

// Called when a new day begins or the player's guild changes.
Task<> MissionView::Renew() {
  // Membership is reset and asked for again before the tabs are rebuilt, since it decides whether
  // the guild tabs exist. The rebuild also picks up events that have opened or closed.
  mission->Guild().Reset();
  co_await mission->Guild().IsInGuildAsync(/*isQuiet=*/true);
  sharedListDialog.Clear();
  SetupLeftButtonGroup();
  OpenRestoredTab();
}

void MissionView::ShowList(glm::vec2 position) {
  shown = mission->List(current->type, current->eventMissionGroupId);
  // An empty list must not reach SlotsOf: it would free all slots and save that, although the
  // guild's missions may just not be loaded yet.
  const bool hasSlots = current->type == MissionType::GuildShared && !shown.empty();
  const bool awaitsUpdate = current->type == MissionType::Important && shown.empty();
  nextUpdateRoot->SetActive(awaitsUpdate);
  missionScrollList->Object().SetActive(!awaitsUpdate);
  // Only the scroll list gets the slots, which can contain nulls; `shown` keeps the plain missions
  // for the bars and for ReceiveAll.
  missionScrollList->ResetMissionList(hasSlots ? MissionSort::SlotsOf(shown) : shown, position);
  if (sharedList) sharedList->SetMissions(mission->List(MissionType::GuildShared));
  ShowBars(shown);
  UpdateBadges();
}

void MissionView::ShowBars(const MissionList& missions) {
  const MissionType type = current->type;
  // The group comes from the first mission, so the list must belong to a single group. Without
  // missions the id is 0.
  const auto rewards =
      MissionRewardDataFactory::Create(type, missions, missions.empty() ? 0 : missions[0]->GetGroupId());
  const bool hasPoints = type == MissionType::Daily || type == MissionType::Event;
  // The guide reads the front of the reward list below, so it needs at least one reward.
  const bool hasGuide = type == MissionType::Important && !rewards.list.empty();
  bottomView->Object().SetActive(hasPoints);
  importantBottomView->Object().SetActive(hasGuide);
  sharedBottomView->Object().SetActive(type == MissionType::GuildShared);

  if (hasPoints) bottomView->SetModel(rewards, std::ranges::any_of(missions, &MissionData::IsComplete));
  if (hasGuide) importantBottomView->SetModel(rewards.list.front(), rewards.currentCount);
  if (type == MissionType::GuildShared) sharedBottomView->SetModel(mission->Guild());
}

void MissionView::UpdateBadges() {
  for (const Tab& tab : tabs) {
    // The personal guild tab also gets a badge when a mission can be accepted, not only when a
    // reward waits.
    const bool canAccept = tab.type == MissionType::GuildPersonal && mission->Guild().CanAcceptPersonal();
    tab.node->isShowBadge = canAccept || mission->CountUnreceived(tab.type, tab.eventMissionGroupId) > 0;
  }
  // The season pass doesn't load guild missions, which count for this badge.
  if (!IsSeasonMission(current->type))
    common::BadgePolling::Instance().SetState(common::ContentType::Mission, mission->BadgeState());
}

// ---- acting

void MissionView::Handle(const MissionCommand& command) {
  // Opening the list and following a link change no missions, so they bypass `requests`.
  if (command.kind == MissionCommand::OpenList) return OpenSharedList();
  if (command.kind == MissionCommand::Go) return FollowLink(command.mission->LinkTarget());
  requests.OnNext([this, command] { return Execute(command); });
}

// Missions come first, because their points may unlock rewards.
Task<> MissionView::ReceiveAll() {
  if (std::ranges::any_of(shown, &MissionData::IsComplete)) co_await actions->ReceiveAll(shown);
  // Read only after the missions were received; an earlier look at the bar would miss the rewards
  // that their points unlock.
  if (std::ranges::any_of(bottomView->Rewards(), &MissionRewardData::IsCompleted))
    co_await actions->ReceiveRewards(bottomView->Rewards());
}

// Takes the command by value, because a coroutine can outlive a reference argument once it waits.
Task<> MissionView::Execute(MissionCommand command) {
  co_await actions->Execute(command);
  if (command.kind != MissionCommand::Accept || !sharedList) co_return;
  // Looks the mission up again by id in the present list, since finishing the action doesn't prove
  // that the player now owns it. If not, the dialog stays open for another choice.
  const bool isAccepted = std::ranges::any_of(mission->List(MissionType::GuildShared), [&](const auto& each) {
    return each->GetMasterID() == command.mission->GetMasterID() && each->IsOwner();
  });
  if (isAccepted) sharedList->Close();
}

void MissionView::FollowLink(std::string link) {
  // Without a guild, each link that begins with "guild" leads to the management office instead.
  if (link.starts_with("guild") && !app::IsInGuild(app::StoredContext::Instance())) link = "guild_management_office";
  // Saved before the jump, while the list still exists, so that the restore data holds the place
  // the player left.
  current->listLastPosition = missionScrollList->GetScrollPosition();
  common::ContentTransition::JumpToLink(link);
}

void MissionView::OpenSharedList() {
  sharedListDialog = ui::OpenClosable<GuildSharedMissionDialogView>([this](GuildSharedMissionDialogView& view) {
    // Lets ShowList refresh the open dialog and Execute close it. Commands from the dialog take
    // the same way as those from the main list.
    sharedList = view;
    view.SetMissions(mission->List(MissionType::GuildShared));
    subscriptions << view.ObserveCommands().Subscribe([this](const auto& command) { Handle(command); });
  });
}

}  // namespace goals
