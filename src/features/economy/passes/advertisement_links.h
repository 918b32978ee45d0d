// The screen on which the videos of each advertisement type are offered.

#pragma once

#include "client/navigation.pb.h"
#include "proto/enum_reward.pb.h"

namespace economy {

// The content whose lock applies. Default, with a logged error, for an unknown type.
client::ContentType::Enum GetContent(proto::AdvertisingType::Enum type);

// Opens that screen without asking the content's lock.
void JumpForce(proto::AdvertisingType::Enum type);

}  // namespace economy
