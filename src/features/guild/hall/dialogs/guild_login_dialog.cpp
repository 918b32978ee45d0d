#include "features/guild/hall/dialogs/guild_login_dialog.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "net/api/guild_api.h"
#include "proto/guild_contents.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"

namespace guild {
namespace {

using app::Term;

std::string RewardsText(const GuildLoginRewardStep& step) {
  const auto amount = [](uint64_t value) { return app::ToCommaString(static_cast<int64_t>(value)); };
  return Term("Guild/LoginRewards", amount(step.guildCoin), amount(step.dodo), amount(step.box));
}

}  // namespace

void GuildLoginRewardNodeView::Set(const GuildLoginRewardStep& step, bool isReached) {
  selected->SetActive(isReached);
  thresholdValue->SetText(Term("Guild/LoginThreshold", step.loginNum));
  rewards->SetText(RewardsText(step));
}

engine::Task<> GuildLoginDialogView::Open() {
  const auto summary = co_await net::GuildLoginApi::SummaryAsync();
  if (net::ApiErrorCode::Get(summary->error()) != net::ApiErrorCode::None)
    co_return co_await ui::Inform(Term("Guild/GuildUnaffiliatedError"));
  co_await ui::ShowClosable<GuildLoginDialogView>([summary](auto& view) { view.Setup(*summary); });
}

GuildLoginDialogView::~GuildLoginDialogView() = default;

void GuildLoginDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
}

void GuildLoginDialogView::Setup(const proto::GuildLoginSummary& summary) {
  const uint32_t today = summary.today_login_member_count(), yesterday = summary.yesterday_login_member_count();
  const auto all = LoginRewardSteps(summary.guild_lv());
  const auto earned = ReachedStep(LoginRewardSteps(summary.reward_guild_lv()), yesterday);
  todayLogins->SetText(Term("Guild/MemberCount", today, summary.today_max_member_count()));
  nextReward->SetText(Term("Guild/LoginsToNextReward", LoginsToNextStep(all, earned, today)));
  yesterdayLogins->SetText(Term("Guild/MemberCount", yesterday, summary.yesterday_max_member_count()));
  yesterdayRewards->SetText(RewardsText(earned));

  members.emplace(*loginList);
  steps.emplace(*rewardList);
  steps->SetList(all, [reached = earned.loginNum](GuildLoginRewardNodeView& view, const GuildLoginRewardStep& step) {
    view.Set(step, step.loginNum == reached);
  });
  tabs.emplace(*leftTabButtonGroup);
  tabs->Setup({tabs->CreateTabNode(LeftTab::CurrentState, Term("Guild/LoginDialogLeftTabCurrentState")),
               tabs->CreateTabNode(LeftTab::LoginList, Term("Guild/LoginDialogLeftTabLoginList")),
               tabs->CreateTabNode(LeftTab::Reward, Term("Guild/LoginDialogLeftTabReward"))});
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](LeftTab tab) { SelectTab(tab); });
}

void GuildLoginDialogView::SelectTab(LeftTab tab) {
  currentState->SetActive(tab == LeftTab::CurrentState);
  loginList->Object().SetActive(tab == LeftTab::LoginList);
  rewardList->Object().SetActive(tab == LeftTab::Reward);
  if (tab == LeftTab::LoginList && !areMembersLoaded) Run(LoadMembers());
}

engine::Task<> GuildLoginDialogView::LoadMembers() {
  const auto reply = co_await net::GuildLoginApi::MemberListAsync();
  MemberRows rows;
  for (const auto& member : reply->members()) rows.push_back(std::make_shared<proto::GuildMember>(member));
  areMembersLoaded = true;
  members->SetList(std::move(rows), [](MemberListNodeView& view, const MemberRow& row) {
    view.Set(*row, MembersTab::Member, net::GuildMemberType::Member, {});
  });
}

}  // namespace guild
