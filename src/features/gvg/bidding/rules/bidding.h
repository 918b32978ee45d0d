// The battle fields that guilds bid for, as the last replies told them, and where the player's guild stands.

#pragma once

#include <optional>
#include <vector>

#include "features/common/rewards/rules/bonus.h"
#include "features/gvg/bidding/rules/bidding_schedule.h"
#include "proto/enum_guild.pb.h"
#include "proto/gvg.pb.h"
#include "scene/navigation/transition.h"

namespace gvg {

// "gvg_bidding". The screen notes in it which field the player looked at last.
struct GvGBiddingArg : scene::SceneArg {
  uint32_t selectBattleFieldId = 0;
};

struct GvGBiddingBattleFieldData {
  bool HasLeader() const { return bidTop && bidTop->leader_guild().id() != 0; }

  uint32_t battleFieldId = 0;
  proto::GvgBattleFieldRarity::Enum rarity{};
  std::string battleFieldName;
  uint32_t iconResourceId = 0;
  int64_t minBidValue = 0;
  common::Bonuses rewards;         // what the holder gets, day by day
  common::Bonuses specialRewards;  // for taking the field

  // ---- of the player's guild
  bool isLeader = false;  // holds the field
  bool isOwnBid = false;
  uint32_t ownBidRank = 0;  // 1: the highest bid; 0: none

  // ---- of the list of all fields
  bool isMatching = false;                      // it is known who will fight here
  std::optional<proto::GvgBattleFieldBid> bid;  // the highest one
  engine::DateTime bidEndDate;                  // bids near the end extend it
  engine::DateTime responceTimeFieldList;       // when the client heard of that end
  uint32_t limitCp = 0;                         // the most combat power that may enter; 0: any

  // ---- told on request
  std::optional<proto::GvgBidTop> bidTop;
  std::optional<std::vector<proto::GvgHistory>> histories;
};

class GvGBidding {
 public:
  using Field = GvGBiddingBattleFieldData;

  GvGBidding();
  GvGBidding(const GvGBidding&) = delete;

  // The rarest first. Their addresses stay.
  const std::vector<Field>& BattleFields() const { return battleFields; }
  const Field* Find(uint32_t battleFieldId) const;  // null for one that the master data lacks
  const Field* Leader() const { return leader; }    // the field that the player's guild holds
  const Field* Selected() const { return selected; }
  GvGBiddingSchedule& Schedule() { return schedule; }
  const GvGBiddingSchedule& Schedule() const { return schedule; }

  int64_t GetBidedValue() const;    // 0 without a bid
  const Field* HighestBid() const;  // the field for which the player's guild bids most; null if others bid more
  // Of the player's guild, once the fights are arranged: the holder meets the highest bidder, or else the two highest
  // bidders each other.
  bool IsEnableEnterBattleField(const Field& field) const;

  // By the player's guild as app::GuildContext knows it. `remembered` is where the player was; 0: nowhere.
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
