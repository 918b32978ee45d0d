#include "features/guild/members/rules/member_lists.h"

#include <algorithm>
#include <map>

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "engine/text/blank.h"
#include "net/api/enumerations.h"
#include "proto/player.pb.h"

namespace guild {
namespace {

using app::SaveDataKey;
using Key = MembersSort::Key;

// Tells whether `a` comes before `b` in descending order.
bool IsGreater(Key key, const proto::GuildMember& a, const proto::GuildMember& b) {
  const proto::PlayerSummary &left = a.player_summary(), &right = b.player_summary();
  switch (key) {
    case Key::Login:
      return app::AppDateTime::TryParseDateTime(left.login_at()) > app::AppDateTime::TryParseDateTime(right.login_at());
    case Key::CombatPower:
      return left.power() > right.power();
    case Key::JobLv:
      return left.job_level() > right.job_level();
    case Key::Nickname:
      return left.nickname() > right.nickname();
    case Key::WeeklyContribution:
      return a.weekly_point() > b.weekly_point();
    default:
      return false;
  }
}

}  // namespace

MembersList ListOf(MembersTab tab) {
  if (tab == MembersTab::ApprovalPending) return MembersList::ApprovalPending;
  return tab == MembersTab::Invitation ? MembersList::Invitation : MembersList::Member;
}

// ---- the order

MembersSort MembersSort::Load() {
  const auto& saved = app::SaveData::Instance();
  return {saved.GetData(SaveDataKey::GuildMembersSortKey, Key::Login),
          saved.GetData(SaveDataKey::GuildMembersSortOrder, 0) != 0};
}

void MembersSort::Save() const {
  auto& saved = app::SaveData::Instance();
  saved.SetData(SaveDataKey::GuildMembersSortKey, key);
  saved.SetData(SaveDataKey::GuildMembersSortOrder, isAscending ? 1 : 0);
}

void MembersSort::Sort(MemberRows& rows) const {
  std::ranges::stable_sort(rows, [this](const MemberRow& a, const MemberRow& b) {
    return isAscending ? IsGreater(key, *b, *a) : IsGreater(key, *a, *b);
  });
}

// ---- the lists

void GuildMembers::ResetMembers(const proto::GuildMemberList& reply, uint64_t ownId, uint32_t yellsPerDay) {
  MemberRows& rows = lists[0];
  std::map<uint64_t, const proto::GuildMember*> sent;
  for (const auto& member : reply.members()) sent[member.player_summary().player_id()] = &member;
  std::erase_if(rows, [&](const MemberRow& row) {
    const auto member = sent.find(row->player_summary().player_id());
    if (member == sent.end()) return true;
    *row = *std::exchange(member->second, nullptr);
    return false;
  });
  for (const auto& member : reply.members())
    if (sent.at(member.player_summary().player_id())) rows.push_back(std::make_shared<proto::GuildMember>(member));
  for (const MemberRow& row : rows) {
    if (row->player_summary().player_id() != ownId) continue;
    row->set_can_send_yell(0);
    row->set_has_yell(0);
  }
  maxMemberNum = reply.max_member_count();
  SetTodaySentCount(reply.today_sent_count(), yellsPerDay);
}

MemberRow GuildMembers::RowOf(const proto::GuildMemberRequest& request, MembersList list) {
  const auto row = std::make_shared<proto::GuildMember>();
  auto& player = *row->mutable_player_summary() = request.player_summary();
  player.set_guild_member_type(static_cast<uint32_t>(net::GuildMemberType::None));
  if (list == MembersList::ApprovalPending) player.set_comment(engine::InOneLine(request.request_comment()));
  return row;
}

void GuildMembers::SetTodaySentCount(uint32_t sent, uint32_t yellsPerDay) {
  canSendYellCount = yellsPerDay - std::min(sent, yellsPerDay);
  if (canSendYellCount > 0) return;
  for (const MemberRow& row : lists[0]) row->set_can_send_yell(0);
}

void GuildMembers::Remove(MembersTab tab, uint64_t playerId) {
  std::erase_if(lists[static_cast<size_t>(ListOf(tab))],
                [=](const MemberRow& row) { return row->player_summary().player_id() == playerId; });
}

bool GuildMembers::HasYells() const {
  return std::ranges::any_of(lists[0],
                             [](const MemberRow& row) { return row->has_yell() != 0 || row->can_send_yell() != 0; });
}

}  // namespace guild
