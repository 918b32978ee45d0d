// The main story as a tree: chapter > episode > quest > stage. It is a snapshot of the player's progress; only locks
// and texts are read live.

#pragma once

#include "features/common/unlocks/rules/lock.h"
#include "features/dungeons/stages/rules/dungeon_content.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"

namespace pmaster {
class Chapter;
class Episode;
class Quest;
}  // namespace pmaster

namespace story {

using dungeons::StageType;

enum class NarrationType : uint32_t { None, Character, Narration };

// Positions in the tree, from 0.
struct StoryIndexes {
  size_t chapter = 0, episode = 0, quest = 0, stage = 0;
  bool operator==(const StoryIndexes&) const = default;
};

struct StoryStageData {
  dungeons::StagePtr dungeonStage;
  StoryIndexes indexes;
  int stageIndex = 0;  // the stage's number within the episode, from 1
  bool isLatestUncleared = false;
  bool isEventStage = false;  // the story continues after this stage, even if its battle is lost

  const pmaster::Stage& StageMaster() const { return dungeonStage->StageMaster(); }
  uint32_t Id() const { return dungeonStage->Id(); }
  StageType Type() const;
  NarrationType Narration() const;
  std::string NarrationText() const;

  bool IsBattle() const { return dungeonStage->IsBattle(); }
  bool IsClear() const { return dungeonStage->IsClear(); }
  bool IsChallenge() const { return dungeonStage->Lock()->IsUnlocked(); }
  std::string GetConditionText() const { return dungeonStage->Lock()->GetConditionText(); }
  bool CanIntrude() const;
  bool IsActiveParty() const;
};

// The progress of a quest, episode or chapter, summed up from its stages.
struct StoryProgress {
  int stageCount = 0, stageClearCount = 0;
  bool isChallenge = false;        // at least one stage is open
  common::LockPtr firstLock = {};  // the lock of the first stage

  bool IsClear() const { return stageCount == stageClearCount; }
  std::string GetConditionText() const { return firstLock ? firstLock->GetConditionText() : ""; }
  void Add(const StoryProgress& part);
};

struct StoryQuestData : StoryProgress {
  const pmaster::Quest* row = nullptr;
  std::vector<StoryStageData> stages;
};

struct StoryEpisodeData : StoryProgress {
  int index = 0;  // from 1
  std::string name;
  std::vector<StoryQuestData> quests;
};

struct StoryChapterData : StoryProgress {
  int index = 0;  // from 1
  std::string name;
  std::vector<StoryEpisodeData> episodes;
};

struct DungeonStory {
  dungeons::ContentPtr dungeonContent;
  std::vector<StoryChapterData> chapters;

  const StoryChapterData& GetChapterData(const StoryIndexes& at) const { return chapters.at(at.chapter); }
  const StoryEpisodeData& GetEpisodeData(const StoryIndexes& at) const {
    return GetChapterData(at).episodes.at(at.episode);
  }
  const StoryQuestData& GetQuestData(const StoryIndexes& at) const { return GetEpisodeData(at).quests.at(at.quest); }

  std::vector<const StoryStageData*> AllStages() const;  // All stages in the order of the story.
  // Null for an unknown id.
  const StoryStageData* GetStoryStageData(uint32_t id) const;
  const StoryStageData* GetStoryStageDataByPreviousStageId(uint32_t id) const;
  const StoryStageData* GetLatestUnclearedStoryStageData() const;
};

using StoryPtr = std::shared_ptr<const DungeonStory>;

struct DungeonStoryFinder {
  // Builds the tree from the master rows that are open now. Throws InvalidOperation if there are none.
  static StoryPtr Find();
};

}  // namespace story
