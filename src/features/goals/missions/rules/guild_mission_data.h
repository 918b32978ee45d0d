// Missions that a member accepts from the guild's list. Their records come with that list, not with the stored data.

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

  const std::string& GetClearedUserName() const { return memberName; }  // the owner's; may be empty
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

  // A record of an earlier day or week leaves the mission free.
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

// One for each member and day.
class GuildPersonMissionData : public GuildMissionData {
 public:
  // `record` may be null. `canAccept` is false when the player has taken today's mission.
  GuildPersonMissionData(const pmaster::GuildPersonalMission& row, const pmisc::GuildPersonalMission* record,
                         bool canAccept, std::string memberName = {});

  uint32_t GetSkipQuantity() const { return skipQuantity; }
  bool CanPaySkip() const;

 private:
  uint32_t skipItem, skipQuantity;
};

// Weekly; a member holds up to three at a time.
class GuildSharedMissionData : public GuildMissionData {
 public:
  static constexpr int kMostAccepted = 3;

  // The player's standing in the guild.
  struct Member {
    int acceptedCount = 0;  // shared missions of this week that aren't complete
    uint32_t role = 0;
    uint64_t guildStars = 0;
  };

  GuildSharedMissionData(const pmaster::GuildSharedMission& row, const pmisc::GuildSharedMission* record,
                         const Member& member, std::string memberName = {});

  // At once, with the guild's stars.
  bool CanForceClear() const {
    return guild::HasRight(static_cast<net::GuildMemberType>(member.role), guild::GuildRight::FinishMissions);
  }
  static uint64_t GetForceClearCost();
  bool HasEnoughtCost() const { return member.guildStars >= GetForceClearCost(); }

  common::ReceiveBonus GetMissionGuildRewards() const { return MissionRewardsOf(guildRewardGroupId); }
  common::ReceiveBonus GetAllGuildMissionRewards() const;  // the member's, then the guild's

 private:
  Member member;
  uint32_t guildRewardGroupId;
};

}  // namespace goals
