// Rewards for regular players: login bonuses, VIP rewards, relief points, season passes, titles.

#pragma once

#include "net/call.h"

namespace proto {
// These types only name the results of Call or are passed by reference, so declarations are enough
// here.
class LoginBonusReceiveList;
class Nocontent;
class PartySearchRequest;
class PartySearchResponse;
class ReliefPointRewardResponse;
class SeasonPassTop;
class UserLoginBonus;
}  // namespace proto

namespace net {

struct LoginBonusApi {
  static Call<proto::UserLoginBonus> GetListAsync();
  static Call<proto::LoginBonusReceiveList> ReceiveAsync(uint32_t loginBonusGroupId);
};

struct VipApi {
  static Call<proto::Nocontent> ReceiveDailyRewardAsync();
};

// Points go to a named player, while ReceiveReward names neither points nor a player: the server
// decides what is due to the sender.
struct ReliefApi {
  static Call<proto::Nocontent> SendPoint(uint64_t playerId);
  static Call<proto::ReliefPointRewardResponse> ReceiveReward();
  // Finds parties that need help.
  static Call<proto::PartySearchResponse> SearchedPartyInfo(const proto::PartySearchRequest& wanted);
};

struct SeasonPassApi {
  static Call<proto::SeasonPassTop> SeasonPassTopAsync(uint32_t seasonPassId);
  static Call<proto::SeasonPassTop> BuyPremiumPassAsync(uint32_t seasonPassId);
  // `levels` is the number of levels to buy.
  static Call<proto::SeasonPassTop> BuyLevelAsync(uint32_t seasonPassId, uint32_t levels);
};

struct CharacterTitleApi {
  static Call<proto::Nocontent> UnlockAsync(uint32_t titleId);
  static Call<proto::Nocontent> SetAsync(uint32_t titleId);
  // There is no separate request for taking a title off. It sends title id 0 to the same path as
  // SetAsync.
  static Call<proto::Nocontent> UnsetAsync() { return SetAsync(0); }
};

}  // namespace net
