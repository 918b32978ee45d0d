/*
 * Builds the story tree from the master rows and answers questions about it. Find sorts the
 * chapters and hands each to StoryTreeBuilder, which descends to the stages and sums their
 * progress on the way back up. The queries flatten the tree into a list of pointers in story order
 * and return the first match. Those pointers are valid only as long as the tree lives.
 */
#include "features/story/chapters/rules/dungeon_story.h"

#include <algorithm>
#include <boost/algorithm/string/replace.hpp>
#include <ranges>

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "features/common/unlocks/rules/lock_by_stage.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "master/master_util.h"
#include "master/queries/contents.h"
#include "master/queries/owned.h"
#include "master/queries/stages.h"
#include "master/queries/stories.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "puser/player.pb.h"
#include "schema/enumeration.h"

namespace story {
namespace {

using master::MasterUtil;

template <class Row, class Key>
std::vector<const Row*> SortedBy(const auto& rows, Key (Row::*key)() const) {
  std::vector<const Row*> sorted(rows.begin(), rows.end());
  // Stable, so rows with equal keys keep the order in which the master query returned them.
  std::ranges::stable_sort(sorted, {}, key);
  return sorted;
}

// The player's progress is one number: every stage up to the clear id counts as cleared.
class StoryTreeBuilder {
 public:
  explicit StoryTreeBuilder(const pmaster::Contents& contents) : contents(contents) {}

  StoryChapterData Chapter(const pmaster::Chapter& row, size_t position) {
    // `at` is a cursor shared by all levels. Each level sets its own position before it descends,
    // so that Stage can copy a complete set of indexes.
    at.chapter = position;
    StoryChapterData chapter;
    chapter.index = static_cast<int>(position) + 1;
    chapter.name = MasterUtil::GetText(row.text_name());
    for (const auto* episode : SortedBy(master::FindEpisodeList(row), &pmaster::Episode::id)) {
      at.episode = chapter.episodes.size();
      // The child is stored first and then added through the returned reference. `at.episode` was
      // read from the size before that, so the first episode gets position 0.
      chapter.Add(chapter.episodes.emplace_back(Episode(*episode)));
    }
    return chapter;
  }

 private:
  StoryEpisodeData Episode(const pmaster::Episode& row) {
    StoryEpisodeData episode;
    episode.index = static_cast<int>(at.episode) + 1;
    episode.name = MasterUtil::GetText(row.text_name());
    for (const auto* quest : SortedBy(master::FindQuestList(row), &pmaster::Quest::ordinal)) {
      at.quest = episode.quests.size();
      // The episode's count still excludes this quest here, which lets the numbers run on across
      // quests. After a first quest of 3 stages, the second gets stagesBefore 3, and its first
      // stage becomes 3 + 0 + 1 = 4.
      episode.Add(episode.quests.emplace_back(Quest(*quest, episode.stageCount)));
    }
    return episode;
  }

  StoryQuestData Quest(const pmaster::Quest& row, int stagesBefore) {
    StoryQuestData quest;
    quest.row = &row;
    for (const auto* stageRow : master::StageMaster::FindAllInPeriodByQuestId(row.id())) {
      at.stage = quest.stages.size();
      const StoryStageData& stage = quest.stages.emplace_back(Stage(*stageRow, stagesBefore + quest.stageCount + 1));
      // A stage counts as a progress of one, so quests sum up stages with the same Add that
      // episodes and chapters use.
      quest.Add({1, stage.IsClear() ? 1 : 0, stage.IsChallenge(), stage.dungeonStage->Lock()});
    }
    return quest;
  }

  StoryStageData Stage(const pmaster::Stage& row, int number) const {
    const auto lock = std::make_shared<common::LockByStage>(app::StoredContext::Instance(), contents, row);
    // The cleared flag is computed now and captured by value, which keeps it a snapshot. With a
    // clear id of 120, stages 119 and 120 are cleared and 121 is not. This relies on stage ids
    // that rise along the story.
    dungeons::DungeonStage::Parts parts{.lock = lock,
                                        .stageCleared = [isClear = clearId >= row.id()] { return isClear; },
                                        .eventContent = dungeons::DungeonEventContent(contents.id())};
    // Only a stage that directly follows the last cleared one, and whose lock is open, is marked
    // as the latest uncleared. Several stages can be marked if they share a predecessor.
    return {.dungeonStage = std::make_shared<dungeons::DungeonStage>(row, std::move(parts)),
            .indexes = at,
            .stageIndex = number,
            .isLatestUncleared = row.previous_stage_id() == clearId && lock->IsUnlocked(),
            .isEventStage = row.id() == eventStageId};
  }

  const pmaster::Contents& contents;
  // Must stay declared after `contents`: members are initialized in the order of declaration, and
  // this one reads it.
  const uint32_t clearId = master::LastClearedStageId(app::StoredContext::Instance(), contents.id());
  const uint32_t eventStageId = MasterUtil::GetConstantValue<uint32_t>("tutorial_story_event_stage_id");
  StoryIndexes at;
};

// The elements are pointers into the tree, so the result stays valid after the temporary list is
// gone.
const StoryStageData* FirstStageWhere(auto&& stages, auto isWanted) {
  const auto found = std::ranges::find_if(stages, isWanted);
  return found == stages.end() ? nullptr : *found;
}

}  // namespace

StageType StoryStageData::Type() const { return schema::Known<StageType>(StageMaster().type()); }

NarrationType StoryStageData::Narration() const { return schema::Known<NarrationType>(StageMaster().narration_type()); }

std::string StoryStageData::NarrationText() const {
  const auto player = app::StoredContext::Instance().Get<puser::Player>();
  return boost::replace_all_copy(MasterUtil::GetText(StageMaster().text_narration()), "<nickname>", player->nickname());
}

bool StoryStageData::CanIntrude() const {
  constexpr int kMostCompanions = 2;
  const pmaster::Stage& row = StageMaster();
  // There must be more stage sequences than the intrude wave count: a count of 3 needs at least 4.
  return master::GetNpcCount(row) <= kMostCompanions && master::StageSequences(row).size() > row.intrude_wave_count();
}

bool StoryStageData::IsActiveParty() const {
  return dungeons::DungeonParty::IsActiveByMultiDungeon(*dungeonStage->Lock(), Id());
}

void StoryProgress::Add(const StoryProgress& part) {
  stageCount += part.stageCount;
  stageClearCount += part.stageClearCount;
  isChallenge |= part.isChallenge;
  // The first lock wins. A part without stages has a null lock and leaves the place to the next
  // part.
  if (!firstLock) firstLock = part.firstLock;
}

std::vector<const StoryStageData*> DungeonStory::AllStages() const {
  std::vector<const StoryStageData*> stages;
  for (const StoryChapterData& chapter : chapters) {
    for (const StoryEpisodeData& episode : chapter.episodes) {
      for (const StoryQuestData& quest : episode.quests) {
        for (const StoryStageData& stage : quest.stages) stages.push_back(&stage);
      }
    }
  }
  return stages;
}

const StoryStageData* DungeonStory::GetStoryStageData(uint32_t id) const {
  return FirstStageWhere(AllStages(), [id](const auto* stage) { return stage->Id() == id; });
}

const StoryStageData* DungeonStory::GetStoryStageDataByPreviousStageId(uint32_t id) const {
  // Without this check, 0 would match a stage that has no previous id, since an unset number in
  // protobuf reads as 0.
  if (id == 0) return nullptr;
  return FirstStageWhere(AllStages(),
                         [id](const auto* stage) { return stage->StageMaster().previous_stage_id() == id; });
}

const StoryStageData* DungeonStory::GetLatestUnclearedStoryStageData() const {
  // Searched from the end, so the last of several marked stages wins. Stages in a fully cleared
  // quest are passed over.
  return FirstStageWhere(AllStages() | std::views::reverse, [this](const StoryStageData* stage) {
    return stage->isLatestUncleared && !GetQuestData(stage->indexes).IsClear();
  });
}

StoryPtr DungeonStoryFinder::Find() {
  const auto contents = master::ContentsMaster::FindInPeriodByType(static_cast<uint32_t>(dungeons::DungeonType::Story));
  if (!contents) throw engine::InvalidOperation("The master data has no story that is open now.");
  const auto story = std::make_shared<DungeonStory>();
  story->dungeonContent = std::make_shared<dungeons::DungeonContent>(*contents, std::make_shared<common::EmptyLock>());
  StoryTreeBuilder builder(*contents);
  // The size is read before push_back runs, so it is the new chapter's position.
  for (const auto* chapter : SortedBy(master::ChapterMaster::FindAllInPeriod(), &pmaster::Chapter::id))
    story->chapters.push_back(builder.Chapter(*chapter, story->chapters.size()));
  return story;
}

}  // namespace story
