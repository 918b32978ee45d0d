#include "master/queries/stories.h"

#include "master/look_up.h"
#include "pmaster/area.pb.h"

namespace master {

using pmaster::Chapter;
using pmaster::Episode;
using pmaster::Quest;

List<Chapter> ChapterMaster::FindAllInPeriod() { return InPeriod(MasterRepository::Get<Chapter>()); }

List<Episode> EpisodeMaster::FindAllInPeriodByChapterId(uint32_t id) {
  return InPeriod(AllWith<&Episode::chapter_id>(id));
}

Rows<Quest> QuestMaster::FindAllByEpisodeId(uint32_t id) { return AllWith<&Quest::episode_id>(id); }

List<Episode> FindEpisodeList(const Chapter& chapter) {
  return EpisodeMaster::FindAllInPeriodByChapterId(chapter.id());
}
Rows<Quest> FindQuestList(const Episode& episode) { return QuestMaster::FindAllByEpisodeId(episode.id()); }

}  // namespace master
