// The members on a guild's square, which is behind all screens of the guild.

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

// What the requests for a guild's top are told: who stands on the square for certain, and how many there is room for.
std::vector<uint64_t> GetPartyMember();
uint32_t GetNpcNum();

void ShowFieldPlayers(home::FieldGuildScene& square, const std::shared_ptr<const proto::GuildDetail>& detail);
// For later replies about the same guild: others have joined and left it meanwhile.
void UpdateFieldPlayers(home::FieldGuildScene& square, const proto::GuildDetail& latest);

}  // namespace guild
