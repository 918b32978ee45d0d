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

// By how much a party of that size raises its rewards: 0.1 is a tenth.
float PartyBonusRate(int memberCount);

}  // namespace social
