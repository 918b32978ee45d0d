// The battle fields that guilds bid for, from the server's last replies, and the position of the player's guild.

#pragma once

#include <optional>
#include <vector>

#include "features/common/rewards/rules/bonus.h"
#include "features/gvg/bidding/rules/bidding_schedule.h"
#include "proto/enum_guild.pb.h"
#include "proto/gvg.pb.h"
#include "scene/navigation/transition.h"

namespace gvg {

// The argument of the scene "gvg_bidding". The scene stores the last selected field in it.
struct GvGBiddingArg : scene::SceneArg {
  uint32_t selectBattleFieldId = 0;
};

struct GvGBiddingBattleFieldData {
  bool HasLeader() const { return bidTop && bidTop->leader_guild().id() != 0; }
  // The guild that takes a field without a battle, as nobody holds it and no other guild has bid; null otherwise.
  const proto::GvgBattleFieldBid* OnlyBidder() const {
    return bidTop && !HasLeader() && bidTop->bid_list_size() == 1 ? &bidTop->bid_list(0) : nullptr;
  }

  uint32_t battleFieldId = 0;
  proto::GvgBattleFieldRarity::Enum rarity{};
  std::string battleFieldName;
  uint32_t iconResourceId = 0;
  int64_t minBidValue = 0;
  common::Bonuses rewards;         // the holder's daily rewards
  common::Bonuses specialRewards;  // the reward for taking the field

  // ---- of the player's guild
  bool isLeader = false;  // the player's guild holds the field
  bool isOwnBid = false;
  uint32_t ownBidRank = 0;  // 1 is the highest bid, 0 is no bid

  // ---- of the list of all fields
  bool isMatching = false;                      // the two fighting guilds are known
  std::optional<proto::GvgBattleFieldBid> bid;  // the highest bid
  engine::DateTime bidEndDate;                  // later than the others' if there were bids near the end
  engine::DateTime responceTimeFieldList;       // when the client received `bidEndDate`
  uint32_t limitCp = 0;                         // the highest combat power that may enter; 0 is no limit

  // ---- told on request
  std::optional<proto::GvgBidTop> bidTop;
  std::optional<std::vector<proto::GvgHistory>> histories;
};

class GvGBidding {
 public:
  using Field = GvGBiddingBattleFieldData;

  GvGBidding();
  GvGBidding(const GvGBidding&) = delete;

  // Sorted by rarity, the rarest first. The addresses of the fields stay valid.
  const std::vector<Field>& BattleFields() const { return battleFields; }
  const Field* Find(uint32_t battleFieldId) const;  // null if the master data lacks the field
  const Field* Leader() const { return leader; }    // the field that the player's guild holds
  const Field* Selected() const { return selected; }
  GvGBiddingSchedule& Schedule() { return schedule; }
  const GvGBiddingSchedule& Schedule() const { return schedule; }

  const pmisc::GvgBid& OwnBid() const { return ownBid; }
  int64_t GetBidedValue() const;    // 0 without a bid
  const Field* HighestBid() const;  // the field with the highest bid of the player's guild; null if no bid leads
  // Tells whether the player's guild may enter. Once the fights are arranged, the holder fights the highest bidder, or
  // without a holder the two highest bidders fight each other.
  bool IsEnableEnterBattleField(const Field& field) const;

  // Selects the first field. `remembered` is the field that the player selected last, or 0. Needs the player's guild in
  // app::GuildContext.
  void StartUp(uint32_t remembered);
  void UpdateLeader();
  void Select(uint32_t battleFieldId);
  void SetFieldList(const proto::GvgBidTopFieldList& list);
  void SetFieldDetail(uint32_t battleFieldId, const proto::GvgBidTop& detail);
  void SetHistory(uint32_t battleFieldId, const proto::GvgHistoryList& list);

 private:
  Field* FindToChange(uint32_t battleFieldId) { return const_cast<Field*>(Find(battleFieldId)); }
  void SetLeader(uint32_t battleFieldId);

  GvGBiddingSchedule schedule;
  std::vector<Field> battleFields;
  const Field* leader = nullptr;
  const Field* selected = nullptr;
  pmisc::GvgBid ownBid;
};

}  // namespace gvg
