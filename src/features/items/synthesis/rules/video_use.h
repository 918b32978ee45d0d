// Videos pay for new options or for the synthesis of accessories, which needs pieces that it can be done with.

#pragma once

#include "proto/enum_reward.pb.h"

namespace app {
class StoredContext;
}  // namespace app

namespace items {

// Tells whether the player has such pieces. Otherwise no badge shows for the video.
bool CanUseVideo(const app::StoredContext& stored, proto::AdvertisingType::Enum type);

}  // namespace items
