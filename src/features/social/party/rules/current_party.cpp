#include "features/social/party/rules/current_party.h"

#include "features/social/party/rules/party_instance.h"

namespace social::party {

CurrentParty::CurrentParty() : offline(std::make_unique<PartyInstance>()) {}
CurrentParty::~CurrentParty() = default;

PartyInstance& CurrentParty::Get() {
  const auto live = Instance().party.lock();
  return live ? *live : *Instance().offline;
}

}  // namespace social::party
