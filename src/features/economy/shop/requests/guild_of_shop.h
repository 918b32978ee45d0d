// What the guild's shop needs to know about the guild.

#pragma once

#include <memory>

#include "engine/task/task.h"

namespace economy {

class ShopUserData;
using ShopUserDataPtr = std::shared_ptr<ShopUserData>;

// False for a player who is in no guild.
engine::Task<bool> LoadGuild(ShopUserDataPtr data);
engine::Task<> UpdateGuildShopItemList(ShopUserDataPtr data);
engine::Task<> UpdateGuildDetail(ShopUserDataPtr data);
engine::Task<> UpdateGvETop(ShopUserDataPtr data);
// In the background: the buffs' levels, the star sand and the assault orders left, which other members change.
engine::Task<> FollowGuild(ShopUserDataPtr data);

}  // namespace economy
