/*
 * Sends one Get or Post for each method and converts the reply to the type in the signature. No
 * state is kept here. The three season pass requests share one reply type, so a purchase can be
 * handled by the same code as opening the pass.
 */
#include "net/api/bonus_api.h"

#include "proto/lobby.pb.h"

namespace net {

Call<proto::UserLoginBonus> LoginBonusApi::GetListAsync() { return Get("/loginbonus/list"); }

Call<proto::LoginBonusReceiveList> LoginBonusApi::ReceiveAsync(uint32_t loginBonusGroupId) {
  return Post("/loginbonus/receive", {{"login_bonus_group_id", loginBonusGroupId}});
}

Call<proto::Nocontent> VipApi::ReceiveDailyRewardAsync() { return Post("/vip/receive/daily/reward"); }

Call<proto::Nocontent> ReliefApi::SendPoint(uint64_t playerId) {
  return Post("/relief/point/send", {{"target_player_id", playerId}});
}

Call<proto::ReliefPointRewardResponse> ReliefApi::ReceiveReward() { return Post("/relief/point/reward"); }

// The search criteria travel as a whole message, not as form fields.
Call<proto::PartySearchResponse> ReliefApi::SearchedPartyInfo(const proto::PartySearchRequest& wanted) {
  return PostRecord("/battle/party/search", wanted);
}

Call<proto::SeasonPassTop> SeasonPassApi::SeasonPassTopAsync(uint32_t seasonPassId) {
  return Post("/season_pass/top", {{"season_pass_id", seasonPassId}});
}

Call<proto::SeasonPassTop> SeasonPassApi::BuyPremiumPassAsync(uint32_t seasonPassId) {
  return Post("/season_pass/buy/premium", {{"season_pass_id", seasonPassId}});
}

// The levels are sent as a count: 3 asks for three more levels, not for level 3.
Call<proto::SeasonPassTop> SeasonPassApi::BuyLevelAsync(uint32_t seasonPassId, uint32_t levels) {
  return Post("/season_pass/buy/level", {{"season_pass_id", seasonPassId}, {"count", levels}});
}

Call<proto::Nocontent> CharacterTitleApi::UnlockAsync(uint32_t titleId) {
  return Post("/title/unlock", {{"title_id", titleId}});
}

// The id isn't checked. UnsetAsync relies on 0 getting through.
Call<proto::Nocontent> CharacterTitleApi::SetAsync(uint32_t titleId) {
  return Post("/title/set", {{"title_id", titleId}});
}

}  // namespace net
