// The screen on which the videos of each advertisement type are offered.

#pragma once

#include <vector>

#include "client/navigation.pb.h"
#include "features/economy/passes/rules/advertising_portal.h"
#include "proto/enum_reward.pb.h"

namespace economy {

// The content whose lock applies. Default, with a logged error, for an unknown type.
client::ContentType::Enum GetContent(proto::AdvertisingType::Enum type);

// Returns the portal's offers, without those whose screen is locked.
std::vector<AdvertisingPortalData> FindUnlockedOffers();

// Opens that screen without asking the content's lock.
void JumpForce(proto::AdvertisingType::Enum type);

}  // namespace economy
