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

// A player in one of the lists. Applicants and invited players have no role. An applicant's comment is the message of
// the request, all other comments are those of the profile.
using MemberRow = std::shared_ptr<proto::GuildMember>;
using MemberRows = std::vector<MemberRow>;

// The order of the members, saved on the device.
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
  uint32_t CanSendYellCount() const { return canSendYellCount; }  // yells left for today

  // Updates the list. Known members keep their place and their row, as a request for the row may be running; new ones
  // are added in the server's order. Players can't send a yell to themselves.
  void ResetMembers(const proto::GuildMemberList& reply, uint64_t ownId, uint32_t yellsPerDay);
  template <class Requests>
  void ResetRequests(MembersList list, const Requests& requests) {
    MemberRows rows;
    for (const proto::GuildMemberRequest& request : requests) rows.push_back(RowOf(request, list));
    lists[static_cast<size_t>(list)] = std::move(rows);
  }

  // At the daily limit no member can be sent a yell any more.
  void SetTodaySentCount(uint32_t sent, uint32_t yellsPerDay);
  void Remove(MembersTab tab, uint64_t playerId);
  void Sort(const MembersSort& sort) { sort.Sort(lists[0]); }

  bool HasYells() const;  // whether there are yells to send or to receive

 private:
  static MemberRow RowOf(const proto::GuildMemberRequest& request, MembersList list);
  const MemberRows& Rows(MembersList list) const { return lists[static_cast<size_t>(list)]; }

  std::array<MemberRows, 3> lists;
  uint32_t maxMemberNum = 0, canSendYellCount = 0;
};

}  // namespace guild
