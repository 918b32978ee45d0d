// Missions that guild members accept from a common list. The server sends their records with this list.

#pragma once

#include "features/goals/missions/rules/mission_data.h"
#include "features/guild/members/rules/guild_rights.h"

namespace pmaster {
class GuildPersonalMission;
class GuildSharedMission;
}  // namespace pmaster
namespace pmisc {
class GuildPersonalMission;
class GuildSharedMission;
}  // namespace pmisc

namespace goals {

class GuildMissionData : public MissionData {
 public:
  bool HasOwner() const { return ownerId != 0 && IsCurrentDay(); }
  bool IsOwner() const override;
  bool CanAccept() const override { return mayAcceptMore && !HasOwner(); }
  bool IsCurrentDay() const override;

  const std::string& GetClearedUserName() const { return memberName; }  // the member who accepted it; may be empty
  uint32_t GuildExp() const { return guildExp; }

 protected:
  template <class Row>
  GuildMissionData(MissionType type, const Row& row, MissionTermType term, bool mayAcceptMore, std::string memberName)
      : MissionData(type, row, term),
        mayAcceptMore(mayAcceptMore),
        memberName(std::move(memberName)),
        guildExp(row.guild_exp()) {
    displayPriority = row.display_priority();
  }

  // Ignores records of an earlier day or week, so that the mission is free again.
  template <class Record>
  void TakeRecord(const Record& record, const std::string& recordDay) {
    ownerId = record.player_id();
    day = recordDay;
    goal.startValue = record.start_progress();
    if (HasOwner()) Evaluate(record.complete() == 1);
  }

 private:
  bool mayAcceptMore;
  std::string memberName;
  uint32_t guildExp;
  uint64_t ownerId = 0;
  std::string day;
};

// Each member can accept one of these missions per day.
class GuildPersonMissionData : public GuildMissionData {
 public:
  // `record` may be null. `canAccept` is false if the player has accepted one today.
  GuildPersonMissionData(const pmaster::GuildPersonalMission& row, const pmisc::GuildPersonalMission* record,
                         bool canAccept, std::string memberName = {});

  uint32_t GetSkipQuantity() const { return skipQuantity; }
  bool CanPaySkip() const;

 private:
  uint32_t skipItem, skipQuantity;
};

// A weekly mission. Each member can hold three of them at a time.
class GuildSharedMissionData : public GuildMissionData {
 public:
  static constexpr int kMostAccepted = 3;

  // The player's state in the guild.
  struct Member {
    int acceptedCount = 0;  // this week's shared missions that the player holds
    uint32_t role = 0;
    uint64_t guildStars = 0;
  };

  GuildSharedMissionData(const pmaster::GuildSharedMission& row, const pmisc::GuildSharedMission* record,
                         const Member& member, std::string memberName = {});

  // Tells whether the member's role allows to complete missions at once, which costs guild stars.
  bool CanForceClear() const {
    return guild::HasRight(static_cast<net::GuildMemberType>(member.role), guild::GuildRight::FinishMissions);
  }
  static uint64_t GetForceClearCost();
  bool HasEnoughtCost() const { return member.guildStars >= GetForceClearCost(); }

  common::ReceiveBonus GetMissionGuildRewards() const { return MissionRewardsOf(guildRewardGroupId); }
  common::ReceiveBonus GetAllGuildMissionRewards() const;  // the member's rewards, followed by the guild's

 private:
  Member member;
  uint32_t guildRewardGroupId;
};

}  // namespace goals
