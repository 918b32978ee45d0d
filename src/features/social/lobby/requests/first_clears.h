// Asks the server for which of the found parties the leader has yet to clear the stage.

#pragma once

#include <memory>

#include "engine/task/task.h"

namespace LumoParty {
class PartySearchResponse;
}
namespace proto {
class PartySearchResponse;
}

namespace social {

engine::Task<std::shared_ptr<const proto::PartySearchResponse>> ExecSearchedPartyInfo(
    const LumoParty::PartySearchResponse& found);

}  // namespace social
