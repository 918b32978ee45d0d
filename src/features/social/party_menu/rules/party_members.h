// What the party screens know about members.

#pragma once

#include <memory>
#include <vector>

namespace master {
struct PlayerSummaryData;
}

namespace social {

using MemberSummary = std::shared_ptr<master::PlayerSummaryData>;

// Marks the leader and puts them first, the others in the order of their ids. Players whom the server doesn't know are
// left out.
std::vector<MemberSummary> OrderMembers(std::vector<MemberSummary> members, uint64_t leaderId);

// By how much the size of a party raises its rewards.
struct PartyBonusData {
  static float GetRateOf(int memberCount);  // 0.1 is a tenth
  static int GetPercentOf(int memberCount) { return static_cast<int>(GetRateOf(memberCount) * 100); }
};

}  // namespace social
