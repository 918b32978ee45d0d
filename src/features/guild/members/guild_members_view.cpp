#include "features/guild/members/guild_members_view.h"

#include <algorithm>

#include "app/context/guild_context.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "proto/player.pb.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/buttons/badge_view.h"
#include "ui/controls/sort_dialog.h"
#include "ui/lists/scroll_view.h"
#include "ui/messages/general_message.h"
#include "ui/tabs/tab_button_group.h"

namespace guild {
namespace {

using app::Term;
using engine::Task;

// By MembersTab.
constexpr struct {
  const char *name, *empty;
} kMemberTabs[] = {{"Guild/MembersLeftTabMember", "Guild/MembersEmptyListMember"},
                   {"Guild/MembersLeftTabApprovalPending", "Guild/MembersEmptyListApprovalPending"},
                   {"Guild/MembersLeftTabInviting", "Guild/MembersEmptyListInviting"},
                   {"Guild/MembersLeftTabManagement", "Guild/MembersEmptyListMember"},
                   {"Guild/MembersLeftTabAppointment", "Guild/MembersEmptyListMember"}};

uint64_t OwnId() { return app::StoredContext::Instance().Get<puser::Player>()->id(); }

// The number of yells per day is the guild's size.
uint32_t YellsPerDay() {
  const auto& guild = app::GuildContext::Instance().GuildDetail();
  return guild ? guild->max_member_count() : 0;
}

void ShowTargets(engine::Button& button, ui::BadgeView& badge, const MemberRows& targets) {
  button.SetInteractable(!targets.empty());
  targets.empty() ? badge.Hide() : badge.Show(0);
}

}  // namespace

GuildMembersView::~GuildMembersView() = default;

Task<> GuildMembersView::StartAsync(const scene::GuildMembersArgs& arg) {
  guildId = arg.guildId;
  isOwnGuild = arg.dispMode == scene::GuildMembersArgs::DispMode::Joined;
  rows.emplace(*scrollView);
  if (isOwnGuild) {
    co_await LoadOwnGuild();  // contains the number of yells per day
  } else {
    const auto guild = co_await net::GuildApi::DetailAsync(guildId);
    if (net::ApiErrorCode::Get(guild->error()) != net::ApiErrorCode::None) co_return;  // the guild was deleted
  }
  co_await Load(MembersList::Member);
  if (isOwnGuild) co_await Load(MembersList::ApprovalPending);  // for the badge of its tab
  ConnectButtons();
  SetUpTabs();
  if (isOwnGuild) subscriptions << FollowOwnGuild([this] { return LoadAgain(); });
}

// The lists change when players apply, join, leave or get a role, and when another leader answers a request.
Task<> GuildMembersView::LoadAgain() {
  if (GuildUtils::OwnGuildId() != guildId) co_return;
  for (size_t i = 0; i < isLoaded.size(); ++i)
    if (isLoaded[i]) co_await Load(static_cast<MembersList>(i), net::RequestOption::InBackground);
}

// ---- tabs

void GuildMembersView::SetUpTabs() {
  tabs.emplace(*leftTabButtonGroup);
  for (size_t i = 0; i < (isOwnGuild ? std::size(kMemberTabs) : 1); ++i)
    tabNodes.push_back(tabs->CreateTabNode(static_cast<MembersTab>(i), Term(kMemberTabs[i].name)));
  tabs->Setup(tabNodes);
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](MembersTab tab) { SelectTab(tab); });
}

void GuildMembersView::SelectTab(MembersTab tab) {
  if (shown) positions[static_cast<size_t>(*shown)] = scrollView->GetContentPosition();
  shown = tab;
  const bool hasYells = isOwnGuild && tab == MembersTab::Member;
  buttonSort->Object().SetActive(isOwnGuild && ListOf(tab) == MembersList::Member);
  buttonReceiveAll->Object().SetActive(hasYells);
  buttonYellAll->Object().SetActive(hasYells);
  yellText->Object().SetActive(hasYells);
  Refresh();
  scrollView->MoveToTargetPosition(positions[static_cast<size_t>(tab)]);
  if (!isLoaded[static_cast<size_t>(ListOf(tab))]) Run(Load(ListOf(tab)));
}

// ---- lists

Task<> GuildMembersView::Load(MembersList list, net::RequestOption option) {
  if (list == MembersList::Member)
    members->ResetMembers(*co_await net::GuildMemberApi::ListAsync(guildId).With(option), OwnId(), YellsPerDay());
  else if (list == MembersList::ApprovalPending)
    members->ResetRequests(list, (co_await net::GuildJoinApi::RequestListAsync().With(option))->requests());
  else
    members->ResetRequests(list, (co_await net::GuildInviteApi::RequestListAsync().With(option))->requests());
  isLoaded[static_cast<size_t>(list)] = true;
  Refresh();
}

void GuildMembersView::Refresh(bool scrollReset) {
  if (!shown) return;
  const MembersTab tab = *shown;
  const MemberRows& list = members->GetList(tab);
  rowSubscriptions.Clear();
  rows->SetList(
      list,
      [this, tab](MemberListNodeView& view, const MemberRow& row) {
        const auto role = schema::Known<net::GuildMemberType>(row->player_summary().guild_member_type());
        const auto own = isOwnGuild ? GuildUtils::OwnRole() : net::GuildMemberType::None;
        const bool isSelf = row->player_summary().player_id() == OwnId();
        view.Set(*row, tab, own, isOwnGuild ? ActionsOf(tab, own, role, isSelf) : std::vector<MemberAction>());
      },
      [this](MemberListNodeView& view, const MemberRow&) {
        rowSubscriptions << view.ObserveAction().Subscribe(
            [this, &view](MemberAction action) { rowActions.OnNext({action, rows->GetPair(view)->model}); });
      },
      scrollReset);
  emptyMessage->Object().SetActive(list.empty() && isLoaded[static_cast<size_t>(ListOf(tab))]);
  emptyMessage->SetText(Term(kMemberTabs[static_cast<size_t>(tab)].empty));
  countText->SetText(Term("Guild/MembersCount", members->GetMemberNum(), members->MaxMemberNum()));
  yellText->SetText(Term("Guild/MembersYellsLeft", members->CanSendYellCount(), YellsPerDay()));
  ShowTargets(*buttonReceiveAll, *badgeReceiveAll, TargetsOf(MemberAction::ReceiveYell));
  ShowTargets(*buttonYellAll, *badgeYellAll, TargetsOf(MemberAction::SendYell));
  if (isOwnGuild) RefreshBadges();
}

void GuildMembersView::RefreshBadges() {
  const bool hasRequests = !members->GetList(MembersTab::ApprovalPending).empty();
  tabNodes[static_cast<size_t>(MembersTab::Member)]->isShowBadge = members->HasYells();
  tabNodes[static_cast<size_t>(MembersTab::ApprovalPending)]->isShowBadge =
      hasRequests && GuildUtils::May(GuildRight::AnswerRequests);
}

Task<> GuildMembersView::Sort() {
  const MembersSort now = MembersSort::Load();
  members->Sort(now);  // the list may have been reloaded since
  Refresh(true);
  const auto chosen = co_await ui::SortDialogView::Ask(
      {Term("Friend/SortLogin"), Term("Friend/SortCombatPower"), Term("Friend/SortJobLv"), Term("Friend/SortNickname"),
       Term("Guild/SortContribution")},
      {static_cast<size_t>(now.key), now.isAscending});
  if (!chosen) co_return;
  const MembersSort next{static_cast<MembersSort::Key>(chosen->key), chosen->isAscending};
  next.Save();
  members->Sort(next);
  Refresh(true);
}

// ---- actions

void GuildMembersView::ConnectButtons() {
  RunOn(buttonSort->ObserveClick(), [this] { return Sort(); });
  RunOn(buttonReceiveAll->ObserveClick(), [this] { return PerformAll(MemberAction::ReceiveYell); });
  RunOn(buttonYellAll->ObserveClick(), [this] { return PerformAll(MemberAction::SendYell); });
  RunOn(rx::Observable<RowAction>(rowActions), [this](const RowAction& asked) { return Perform(asked); });
}

MemberRows GuildMembersView::TargetsOf(MemberAction action) const {
  MemberRows targets = members->GetList(MembersTab::Member);
  std::erase_if(targets, [=](const MemberRow& row) { return !IsPossible(action, net::GuildMemberType::None, *row); });
  return targets;
}

Task<> GuildMembersView::PerformAll(MemberAction action) { return Exchange(action, TargetsOf(action)); }

Task<> GuildMembersView::Exchange(MemberAction action, MemberRows targets) {
  const auto result = co_await ExchangeYells(action, std::move(targets), members, YellsPerDay());
  ui::GeneralMessage::Instance().Post(TextOf(action, result));
  Refresh();
}

Task<> GuildMembersView::Perform(RowAction asked) {
  const auto& [action, row] = asked;
  if (action == MemberAction::SendYell || action == MemberAction::ReceiveYell)
    co_return co_await Exchange(action, {row});

  const MembersTab tab = *shown;
  const uint64_t playerId = row->player_summary().player_id();
  const std::string name = row->player_summary().nickname();
  if (!co_await ui::Confirm(QuestionOf(action, name))) co_return;
  const auto code = co_await Send(action, playerId);
  if (code == net::ApiErrorCode::GveInSessionError) co_return co_await ui::Inform(TextOf(action, name, code));
  ui::GeneralMessage::Instance().Post(TextOf(action, name, code));
  if (code != net::ApiErrorCode::None) co_return;
  Apply(action, tab, playerId, OwnId(), *members);
  Refresh();
}

}  // namespace guild
