// The kinds of missions whose records are in the player's stored data.

#pragma once

#include "features/economy/passes/rules/advertisement.h"
#include "features/goals/missions/rules/mission_data.h"

namespace pmaster {
class AdvertisingMission;
class DailyMission;
class ImportantMission;
class SeasonPassDailyMission;
class SeasonPassWeeklyMission;
}  // namespace pmaster
namespace pmisc {
class GuildMember;
}
namespace puser {
class EventMission;
class SeasonPassDailyMission;
class SeasonPassWeeklyMission;
}  // namespace puser

namespace goals {

class DailyMissionData : public MissionData {
 public:
  explicit DailyMissionData(const pmaster::DailyMission& row);

  common::Bonus GetDailyPointBonus() const;
  common::ReceiveBonus GetMissionRewards() const override;  // includes campaign boosts and mission points
  bool IsBoosted() const override;
  bool IsCurrentDay() const override;
};

// The player's current step in a chain of event missions.
class EventMissionData : public MissionData {
 public:
  // `totalPoint` is the sum for earlier steps. `guildMember` is null if the player isn't in a guild.
  EventMissionData(const pmaster::EventMission& row, uint32_t totalPoint, const puser::EventMission& record,
                   const pmisc::GuildMember* guildMember);

  const pmaster::EventMission& Master() const { return row; }
  engine::DateTime GetCloseDate() const { return closeDate; }
  bool IsClosed() const;
  // In guild events, only members who joined at least a day before the event get rewards.
  bool SatisfiedGuildMissionCondition() const { return satisfiesGuildCondition; }

  common::ReceiveBonus GetMissionRewards() const override;  // includes the mission points
  uint32_t GetMissionCount() const override { return totalPoint + MissionData::GetMissionCount(); }

 private:
  const pmaster::EventMission& row;
  uint32_t totalPoint;
  engine::DateTime closeDate;
  bool satisfiesGuildCondition;
};

// Players see these as "main missions".
class ImportantMissionData : public MissionData {
 public:
  ImportantMissionData(const pmaster::ImportantMission& row, std::string voiceCue);

  const std::string& GetVoiceCue() const { return voiceCue; }
  common::ReceiveBonus GetMissionRewards() const override;  // includes the job experience

 private:
  uint32_t exp;
  std::string voiceCue;
};

// Complete while the player can still watch a video.
class AdvertisingMissionData : public MissionData {
 public:
  explicit AdvertisingMissionData(const pmaster::AdvertisingMission& row);

  const economy::Advertisement& GetAdvertisement() const { return advertisement; }
  std::string GetDescription() const override;

 private:
  economy::Advertisement advertisement;
  uint32_t descriptionName;
};

// A daily or weekly mission of the season pass. Its experience is received on the season pass.
class SeasonPassMissionData : public MissionData {
 public:
  SeasonPassMissionData(const pmaster::SeasonPassDailyMission& row, const puser::SeasonPassDailyMission& record);
  SeasonPassMissionData(const pmaster::SeasonPassWeeklyMission& row, const puser::SeasonPassWeeklyMission& record);

  uint32_t GetSeasonExp() const { return seasonExp; }

 private:
  uint32_t seasonExp;
};

}  // namespace goals
