// Queries on stages and their waves of monsters.

#pragma once

#include <string>

#include "master/master_data.h"

namespace pmaster {
class AncientTowerConfig;
class Area;
class Contents;
class PopupScenario;
class PopupScenarioGroup;
class Reward;
class Stage;
class StageSequence;
class StageSkip;
class Wave;
class WaveMonster;
class WaveMonsterReward;
}  // namespace pmaster
namespace proto {
enum ContentsType_Enum : int;
enum Difficulty_Enum : int;
}  // namespace proto

namespace master {

struct StageMaster {
  static Rows<pmaster::Stage> FindAll();
  static List<pmaster::Stage> FindAllInPeriodByAreaId(uint32_t areaId);
  static Rows<pmaster::Stage> FindByAreaIdAndDifficulty(uint32_t areaId, uint32_t difficulty);
  static List<pmaster::Stage> FindAllInPeriodByQuestId(uint32_t questId);
  static RowPtr<pmaster::Stage> FindNextStage(uint32_t stageId);
  // The first open stage of the first quest. Null if that quest has none, even if a later quest does.
  static RowPtr<pmaster::Stage> FindFirstStageOfStory();
};

struct StageSkipMaster {
  static RowPtr<pmaster::StageSkip> FindByStageId(uint32_t stageId);
};

struct WaveMaster {
  static RowPtr<pmaster::Wave> FindById(uint32_t id, uint32_t subId);
  static Rows<pmaster::WaveMonster> FindWaveMonsters(uint32_t waveId, uint32_t subId);
  static Rows<pmaster::WaveMonsterReward> FindWaveMonsterRewards(uint32_t id);
};

struct PopupScenarioGroupMaster {
  static Rows<pmaster::PopupScenarioGroup> FindAllStageSequenceId(uint32_t stageSequenceId);
};
struct PopupScenarioMaster {
  static Rows<pmaster::PopupScenario> FindPopupScenarioGroupIds(uint32_t popupScenarioGroupId);
};

// ---- One stage.

const std::string& Name(const pmaster::Stage& stage);
std::string ChapterName(const pmaster::Stage& stage);
proto::Difficulty_Enum GetDifficulty(const pmaster::Stage& stage);
int GetNpcCount(const pmaster::Stage& stage);
uint32_t RecommendedPlayers(const pmaster::Stage& stage);  // each with the recommended power
bool IsInSession(const pmaster::Stage& stage);
Rows<pmaster::StageSequence> StageSequences(const pmaster::Stage& stage);
List<pmaster::Wave> WaveList(const pmaster::Stage& stage);
List<pmaster::Reward> FindClearRewardList(const pmaster::Stage& stage);
List<pmaster::Reward> FindFirstClearRewardList(const pmaster::Stage& stage);
RowPtr<pmaster::AncientTowerConfig> FindAncientTowerConfig(const pmaster::Stage& stage);
RowPtr<pmaster::Area> FindArea(const pmaster::Stage& stage);
RowPtr<pmaster::Contents> FindContents(const pmaster::Stage& stage);
proto::ContentsType_Enum GetContentType(const pmaster::Stage& stage);  // None if the stage belongs to no content
bool IsStoryContent(const pmaster::Stage& stage);

// ---- Waves.

Rows<pmaster::WaveMonster> WaveMonsterList(const pmaster::StageSequence& sequence);
Rows<pmaster::WaveMonster> WaveMonsters(const pmaster::Wave& wave);  // in the order of their positions
std::vector<uint32_t> MonsterIds(const pmaster::Wave& wave);
// The reward groups that the monsters can drop, each one once.
std::vector<uint32_t> WaveMonsterRewardGroupIds(Rows<pmaster::WaveMonster> monsters);

}  // namespace master
