// The lists of a guild's member screen.

#pragma once

#include <array>
#include <memory>
#include <vector>

#include "proto/guild.pb.h"

namespace guild {

// The tabs. The first and the last two show the same list.
enum class MembersTab { Member, ApprovalPending, Invitation, Management, Appointment };
enum class MembersList { Member, ApprovalPending, Invitation };
MembersList ListOf(MembersTab tab);

// Somebody who asks to join or is invited has no role. The comment of the first is what they wrote for the guild, of
// all others that of their profile.
using MemberRow = std::shared_ptr<proto::GuildMember>;
using MemberRows = std::vector<MemberRow>;

// The player's choice. The device remembers it.
struct MembersSort {
  enum class Key { Login, CombatPower, JobLv, Nickname, WeeklyContribution };

  static MembersSort Load();
  void Save() const;
  void Sort(MemberRows& rows) const;

  Key key = Key::Login;
  bool isAscending = false;
};

class GuildMembers {
 public:
  const MemberRows& GetList(MembersTab tab) const { return Rows(ListOf(tab)); }
  size_t GetMemberNum() const { return Rows(MembersList::Member).size(); }
  uint32_t MaxMemberNum() const { return maxMemberNum; }
  uint32_t CanSendYellCount() const { return canSendYellCount; }  // today

  // In the server's order. Who is known keeps their place and their row, for which a request may be under way. The
  // player can't cheer for themselves.
  void ResetMembers(const proto::GuildMemberList& reply, uint64_t ownId, uint32_t yellsPerDay);
  template <class Requests>
  void ResetRequests(MembersList list, const Requests& requests) {
    MemberRows rows;
    for (const proto::GuildMemberRequest& request : requests) rows.push_back(RowOf(request, list));
    lists[static_cast<size_t>(list)] = std::move(rows);
  }

  // Without yells for today, nobody can be cheered any more.
  void SetTodaySentCount(uint32_t sent, uint32_t yellsPerDay);
  void Remove(MembersTab tab, uint64_t playerId);
  void Sort(const MembersSort& sort) { sort.Sort(lists[0]); }

  bool HasYells() const;  // to send or to receive

 private:
  static MemberRow RowOf(const proto::GuildMemberRequest& request, MembersList list);
  const MemberRows& Rows(MembersList list) const { return lists[static_cast<size_t>(list)]; }

  std::array<MemberRows, 3> lists;
  uint32_t maxMemberNum = 0, canSendYellCount = 0;
};

}  // namespace guild
