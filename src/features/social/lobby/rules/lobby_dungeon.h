// The chosen stage of a party, with the conditions for playing it.

#pragma once

#include <optional>

#include "features/dungeons/stages/rules/start/dungeon_battle_start_check.h"

namespace proto {
enum ContentsType_Enum : int;
}

namespace social {

// MaxPlayer means that the room's size doesn't fit the stage
enum class ErrorMemberCount { None, Less, Over, MaxPlayer };

class LobbyDungeon {
 public:
  using Result = dungeons::DungeonStartCheckResult;

  explicit LobbyDungeon(uint32_t stageId = 0);  // 0 if no stage is chosen yet

  uint32_t StageId() const { return stageId; }
  const std::string& Name() const { return name; }
  uint32_t Difficulty() const { return difficulty; }  // 0 if the stage has none
  proto::ContentsType_Enum ContentsType() const { return type; }
  bool IsRaid() const;
  const dungeons::DungeonTimer& GetTimer() const { return timer; }  // the timer of the stage's area
  uint32_t RiskAreaId() const;                                      // the area, if its members have risks; otherwise 0
  // Null if the dungeon doesn't count tries.
  const dungeons::ChallengeRightsPtr& ChallengeRights() const { return rights; }
  bool IsChallengeRightsRequired() const;
  bool IsRepeatable() const;
  std::optional<int32_t> RepeatLimit() const;  // the number of battles for which the player has tries or tickets

  Result GetResult() const;
  // Tells whether the player can play the stage. In some dungeons members can help without having tries left.
  bool IsPlayable(bool isLeader) const { return Validate(type, GetResult(), isLeader); }
  std::string FailureText() const;
  ErrorMemberCount ValidateMemberCount(int count, int maxPlayers) const {
    return ValidateMemberCount(type, count, maxPlayers);
  }

  // The rules for each kind of contents.
  static bool Validate(proto::ContentsType_Enum type, Result result, bool isLeader);
  static ErrorMemberCount ValidateMemberCount(proto::ContentsType_Enum type, int count, int maxPlayers);

 private:
  void SetUpStory();
  void SetUpDungeon();

  uint32_t stageId;
  proto::ContentsType_Enum type{};
  std::string name;
  uint32_t difficulty = 0;
  dungeons::StartCheckPtr startCheck;  // null if the stage has no conditions or isn't open
  dungeons::ChallengeRightsPtr rights;
  dungeons::DungeonTimer timer;
  bool isOpen = false, isClear = false;
};

}  // namespace social
