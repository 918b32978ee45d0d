// For which of the parties that were found their stage would be a first clear.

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
