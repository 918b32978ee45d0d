// The stage that a party has chosen, as its lobby asks about it.

#pragma once

#include <optional>

#include "features/dungeons/stages/rules/start/dungeon_battle_start_check.h"

namespace proto {
enum ContentsType_Enum : int;
}

namespace social {

enum class ErrorMemberCount { None, Less, Over, MaxPlayer };  // the last: the room's size doesn't fit the stage

class LobbyDungeon {
 public:
  using Result = dungeons::DungeonStartCheckResult;

  explicit LobbyDungeon(uint32_t stageId = 0);  // 0: none is chosen yet

  uint32_t StageId() const { return stageId; }
  const std::string& Name() const { return name; }
  uint32_t Difficulty() const { return difficulty; }  // 0: it has none
  proto::ContentsType_Enum ContentsType() const { return type; }
  bool IsRaid() const;
  const dungeons::DungeonTimer& GetTimer() const { return timer; }  // of its area
  uint32_t RiskAreaId() const;  // where each member has a risk of their own; 0 elsewhere
  // None where tries aren't counted.
  const dungeons::ChallengeRightsPtr& ChallengeRights() const { return rights; }
  bool IsChallengeRightsRequired() const;
  bool IsRepeatable() const;
  std::optional<int32_t> RepeatLimit() const;  // the battles that the player's tries or items pay for

  Result GetResult() const;
  // Whether the player may go on with it. Members may help in some battles without a try of their own.
  bool IsPlayable(bool isLeader) const { return Validate(type, GetResult(), isLeader); }
  std::string FailureText() const;
  ErrorMemberCount ValidateMemberCount(int count, int maxPlayers) const {
    return ValidateMemberCount(type, count, maxPlayers);
  }

  // The rules, by the kind of contents.
  static bool Validate(proto::ContentsType_Enum type, Result result, bool isLeader);
  static ErrorMemberCount ValidateMemberCount(proto::ContentsType_Enum type, int count, int maxPlayers);

 private:
  void SetUpStory();
  void SetUpDungeon();

  uint32_t stageId;
  proto::ContentsType_Enum type{};
  std::string name;
  uint32_t difficulty = 0;
  dungeons::StartCheckPtr startCheck;  // null for a stage that needs none, or that isn't open
  dungeons::ChallengeRightsPtr rights;
  dungeons::DungeonTimer timer;
  bool isOpen = false, isClear = false;
};

}  // namespace social
