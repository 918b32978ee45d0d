// The data of party members that the screens show.

#pragma once

#include <memory>
#include <vector>

namespace master {
struct PlayerSummaryData;
}

namespace social {

using MemberSummary = std::shared_ptr<master::PlayerSummaryData>;

// Sorts the members by id, with the leader marked and first. Players whom the server doesn't know are left out.
std::vector<MemberSummary> OrderMembers(std::vector<MemberSummary> members, uint64_t leaderId);

// The reward bonus for the number of party members.
struct PartyBonusData {
  static float GetRateOf(int memberCount);  // 0.1 is 10%
  static int GetPercentOf(int memberCount) { return static_cast<int>(GetRateOf(memberCount) * 100); }
};

}  // namespace social
