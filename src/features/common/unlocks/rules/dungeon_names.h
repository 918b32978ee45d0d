// The texts under which a stage is named outside its dungeon: in parties, in the chat and in unlock conditions.
//
//   DungeonNameRepository::Get(stageId).longName   // "[Heroes]The old mill (Hard)"

#pragma once

#include <string>

#include "engine/task/task.h"
#include "master/master_data.h"

namespace pmaster {
class Contents;
class Stage;
}  // namespace pmaster
namespace proto {
enum ContentsType_Enum : int;
}

namespace common {

// Everything is empty for a stage that the master data lacks.
struct DungeonNames {
  // The names of a story stage leave out the content unless `isForceGetContent` is set.
  explicit DungeonNames(uint32_t id, bool isForceGetContent = false);

  // Empty for contents without difficulties.
  std::string Difficulty() const;
  static std::string GetDifficulty(const pmaster::Stage& stage, proto::ContentsType_Enum contentType);

  // For guild contents the name of the player's guild and a blank; otherwise empty.
  engine::Task<std::string> Guild(uint64_t playerId) const;

  master::RowPtr<pmaster::Stage> stage = nullptr;
  master::RowPtr<pmaster::Contents> contents = nullptr;
  uint32_t stageId = 0;
  uint32_t areaId = 0;                  // of a story stage: its episode
  uint32_t chapterNo = 0, storyNo = 0;  // story stages only
  std::string stageName, areaName, contentsName;
  std::string longName;
  std::string name;  // mostly without the difficulty
};

struct DungeonNameRepository {
  // The names of a stage, cached until newer master data is loaded.
  static const DungeonNames& Get(uint32_t stageId);
};

}  // namespace common
