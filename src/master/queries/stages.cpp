/*
 * Finds stages and follows their links: down through sequences and waves to monsters and rewards,
 * and up through the area to the contents. The links are ids in the rows, so a step may find
 * nothing; single lookups then give null and lists stay empty. Only the queries with InPeriod in
 * their names, FindFirstStageOfStory and IsInSession look at the period. Wave rows are identified
 * by id and sub_id together, and functions that take only a wave id cover all its sub ids.
 */
#include "master/queries/stages.h"

#include "app/numeric.h"
#include "app/text/localized_format_string.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/contents.h"
#include "master/queries/rewards.h"
#include "master/queries/stories.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"
#include "pmaster/system.pb.h"
#include "proto/enum_battle.pb.h"
#include "schema/enumeration.h"

namespace master {

using namespace pmaster;
using app::Numeric;

namespace {

// Returns the row pointer itself, not a position in the list, so the list may be a temporary. The
// check for an empty list is needed because min_element would return the end, which must not be
// dereferenced.
template <class List>
auto LowestId(const List& rows) {
  return rows.empty() ? nullptr : *std::ranges::min_element(rows, {}, [](const auto* row) { return row->id(); });
}

// Keeps the ids in the order of their first appearance. The search is linear, which suits short
// lists.
void AppendOnce(std::vector<uint32_t>& ids, uint32_t id) {
  if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
}

}  // namespace

Rows<Stage> StageMaster::FindAll() { return MasterRepository::Get<Stage>(); }
List<Stage> StageMaster::FindAllInPeriodByAreaId(uint32_t areaId) {
  return InPeriod(MasterCache::GetStageByAreaId(areaId));
}
// Unlike the queries beside it, this one also returns stages outside their period.
Rows<Stage> StageMaster::FindByAreaIdAndDifficulty(uint32_t areaId, uint32_t difficulty) {
  return AllWith<&Stage::area_id, &Stage::difficulty>(areaId, difficulty);
}
List<Stage> StageMaster::FindAllInPeriodByQuestId(uint32_t questId) {
  return InPeriod(AllWith<&Stage::quest_id>(questId));
}
// Follows the link backwards: the next stage is the one that names this stage as its predecessor.
// If several do, the first found is returned; after the last stage the result is null.
RowPtr<Stage> StageMaster::FindNextStage(uint32_t stageId) { return FirstWith<&Stage::previous_stage_id>(stageId); }

RowPtr<Stage> StageMaster::FindFirstStageOfStory() {
  // Takes the lowest id at each level and doesn't go back: if the first chapter has no episode,
  // the result is null even if a later chapter has one. Among the quest's stages the first listed
  // is taken, not the lowest id.
  const auto* chapter = LowestId(ChapterMaster::FindAllInPeriod());
  const auto* episode = chapter ? LowestId(FindEpisodeList(*chapter)) : nullptr;
  const auto* quest = episode ? LowestId(FindQuestList(*episode)) : nullptr;
  const auto stages = quest ? FindAllInPeriodByQuestId(quest->id()) : List<Stage>();
  return stages.empty() ? nullptr : stages.front();
}

RowPtr<StageSkip> StageSkipMaster::FindByStageId(uint32_t stageId) { return FirstWith<&StageSkip::stage_id>(stageId); }

RowPtr<Wave> WaveMaster::FindById(uint32_t id, uint32_t subId) { return MasterCache::GetWave(id, subId); }
Rows<WaveMonster> WaveMaster::FindWaveMonsters(uint32_t waveId, uint32_t subId) {
  return AllWith<&WaveMonster::wave_id, &WaveMonster::sub_id>(waveId, subId);
}
Rows<WaveMonsterReward> WaveMaster::FindWaveMonsterRewards(uint32_t id) { return AllWith<&WaveMonsterReward::id>(id); }

Rows<PopupScenarioGroup> PopupScenarioGroupMaster::FindAllStageSequenceId(uint32_t stageSequenceId) {
  return AllWith<&PopupScenarioGroup::stage_sequence_id>(stageSequenceId);
}
Rows<PopupScenario> PopupScenarioMaster::FindPopupScenarioGroupIds(uint32_t popupScenarioGroupId) {
  return AllWith<&PopupScenario::popup_scenario_group_id>(popupScenarioGroupId);
}

// ---- One stage.

const std::string& Name(const Stage& stage) { return MasterUtil::GetText(stage.text_name()); }

// The chapter's number is in the id: the two digits above the last five.
std::string ChapterName(const Stage& stage) {
  // For stage id 10312345, dropping the last five digits leaves 103, and its last two digits give
  // chapter 3. Chapters above 99 don't fit into this scheme.
  const uint32_t chapter = Numeric::Take(Numeric::Round(stage.id(), 5), 2);
  return app::Term("StoryMode/Chapter", chapter);
}

proto::Difficulty_Enum GetDifficulty(const Stage& stage) {
  return schema::Known<proto::Difficulty_Enum>(stage.difficulty());
}
// Double negation turns each nonzero id into 1, so gaps don't matter: 501, 0, 503 counts as 2.
int GetNpcCount(const Stage& stage) { return !!stage.npc_id_1() + !!stage.npc_id_2() + !!stage.npc_id_3(); }
// A stage with a minimum of 0 still needs one player.
uint32_t RecommendedPlayers(const Stage& stage) { return std::max(stage.minimum_num(), 1u); }
bool IsInSession(const Stage& stage) { return IsInPeriod(stage); }
Rows<StageSequence> StageSequences(const Stage& stage) { return MasterCache::GetStageSequenceByStageId(stage.id()); }

List<Wave> WaveList(const Stage& stage) {
  List<Wave> waves;
  for (const auto* sequence : StageSequences(stage)) {
    // A wave id of 0 means that the sequence has no wave, so it adds nothing to the list.
    if (sequence->wave_id() == 0) continue;
    // One wave id can bring several rows, one for each sub_id. They're added in the order of the
    // sequences, and a wave used by two sequences appears twice.
    const auto wave = AllWith<&Wave::id>(sequence->wave_id());
    waves.insert(waves.end(), wave.begin(), wave.end());
  }
  return waves;
}

List<Reward> FindClearRewardList(const Stage& stage) {
  return RewardMaster::FindAllByGroupId(stage.clear_reward_group_id());
}
List<Reward> FindFirstClearRewardList(const Stage& stage) {
  return RewardMaster::FindAllByGroupId(stage.first_clear_reward_group_id());
}
RowPtr<AncientTowerConfig> FindAncientTowerConfig(const Stage& stage) {
  return FirstWith<&AncientTowerConfig::stage_id>(stage.id());
}
RowPtr<Area> FindArea(const Stage& stage) { return Find<pmaster::Area>(stage.area_id()); }
RowPtr<Contents> FindContents(const Stage& stage) {
  const auto area = FindArea(stage);
  return area ? FindContents(*area) : nullptr;
}
proto::ContentsType_Enum GetContentType(const Stage& stage) {
  const auto contents = FindContents(stage);
  // None stands for a break anywhere in the chain, whether the area or the contents is missing, so
  // such a stage isn't a story stage either.
  return contents ? schema::Known<proto::ContentsType_Enum>(contents->type()) : proto::ContentsType::None;
}
bool IsStoryContent(const Stage& stage) { return GetContentType(stage) == proto::ContentsType::Story; }

// ---- Waves.

Rows<WaveMonster> WaveMonsterList(const StageSequence& sequence) {
  // Matches the wave id alone and so returns the monsters of all its sub ids, while WaveMonsters
  // below is limited to one.
  return AllWith<&WaveMonster::wave_id>(sequence.wave_id());
}
Rows<WaveMonster> WaveMonsters(const Wave& wave) { return MasterCache::GetWaveMonsterList(wave.id(), wave.sub_id()); }
std::vector<uint32_t> MonsterIds(const Wave& wave) {
  std::vector<uint32_t> ids;
  // Keeps repeated ids: a monster placed twice in the wave is listed twice.
  for (const auto* monster : WaveMonsters(wave)) ids.push_back(monster->monster_id());
  return ids;
}

// Goes from monsters to reward ids, then to reward rows, then to group ids. Suppose the monsters
// hold reward ids 5, 5, 0, 8. That leaves 5 and 8; if 5 has group 30 at seq_id 1 and group 10 at
// 3, and 8 has group 10 at 2, the result is 30, 10.
std::vector<uint32_t> WaveMonsterRewardGroupIds(Rows<WaveMonster> monsters) {
  std::vector<uint32_t> rewardIds;
  for (const auto* monster : monsters)
    if (monster->wave_monster_reward_id() != 0) AppendOnce(rewardIds, monster->wave_monster_reward_id());

  List<WaveMonsterReward> rewards;
  for (const uint32_t id : rewardIds) {
    const auto rows = WaveMaster::FindWaveMonsterRewards(id);
    rewards.insert(rewards.end(), rows.begin(), rows.end());
  }

  std::vector<uint32_t> groupIds;
  // Sorting comes after all rows are collected, so seq_id orders them across rewards. Duplicates
  // are dropped again here because different rewards can name the same group.
  for (const auto* reward : SortedBy<&WaveMonsterReward::seq_id>(rewards))
    AppendOnce(groupIds, reward->reward_group_id());
  return groupIds;
}

}  // namespace master
