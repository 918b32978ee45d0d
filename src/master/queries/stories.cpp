#include "master/queries/stories.h"

#include "master/look_up.h"
#include "pmaster/area.pb.h"
#include "pmaster/stage.pb.h"

namespace master {

using pmaster::Chapter;
using pmaster::Episode;
using pmaster::Quest;

List<Chapter> ChapterMaster::FindAllInPeriod() { return InPeriod(MasterRepository::Get<Chapter>()); }

List<Episode> EpisodeMaster::FindAllInPeriodByChapterId(uint32_t id) {
  return InPeriod(AllWith<&Episode::chapter_id>(id));
}

Rows<Quest> QuestMaster::FindAllByEpisodeId(uint32_t id) { return AllWith<&Quest::episode_id>(id); }

uint32_t EpisodeRewardGroupId(const pmaster::Stage& stage) {
  const auto quest = Find<Quest>(stage.quest_id());
  const auto episode = quest ? Find<Episode>(quest->episode_id()) : nullptr;
  if (!episode) return 0;
  for (const auto* part : QuestMaster::FindAllByEpisodeId(episode->id())) {
    for (const auto* other : AllWith<&pmaster::Stage::quest_id>(part->id()))
      if (other->id() > stage.id()) return 0;
  }
  return episode->reward_group_id();
}

List<Episode> FindEpisodeList(const Chapter& chapter) {
  return EpisodeMaster::FindAllInPeriodByChapterId(chapter.id());
}
Rows<Quest> FindQuestList(const Episode& episode) { return QuestMaster::FindAllByEpisodeId(episode.id()); }

}  // namespace master
