// The places that a menu button, a badge, a link or a tutorial can lead to: ContentType::Shop is a ContentType::Enum.

#pragma once

#include "client/navigation.pb.h"

namespace common {

using ContentType = client::ContentType;

}  // namespace common
