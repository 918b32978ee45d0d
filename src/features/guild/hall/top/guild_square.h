// The members on a guild's square, which is the background of the guild's screens.

#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace home {
class FieldGuildScene;
}
namespace proto {
class GuildDetail;
}

namespace guild {

// Parameters of the requests for a guild's top screen: the players who must appear on the square, and the number of
// places.
std::vector<uint64_t> GetPartyMember();
uint32_t GetNpcNum();

void ShowFieldPlayers(home::FieldGuildScene& square, const std::shared_ptr<const proto::GuildDetail>& detail);
// Adds and removes characters after a later reply, as members have joined or left.
void UpdateFieldPlayers(home::FieldGuildScene& square, const proto::GuildDetail& latest);

}  // namespace guild
