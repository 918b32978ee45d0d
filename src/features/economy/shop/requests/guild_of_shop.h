// The requests of the guild's shop for its purchases and its contest.

#pragma once

#include <memory>

#include "engine/task/task.h"
#include "net/request_option.h"

namespace economy {

class ShopUserData;
using ShopUserDataPtr = std::shared_ptr<ShopUserData>;

engine::Task<> UpdateGuildShopItemList(ShopUserDataPtr data, net::RequestOption option = {});  // the buffs' levels, too
engine::Task<> UpdateGvETop(ShopUserDataPtr data, net::RequestOption option = {});  // the assault orders left, too

}  // namespace economy
