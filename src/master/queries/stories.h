// Queries on the story: chapters, their episodes and the episodes' quests.

#pragma once

#include "master/master_data.h"

namespace pmaster {
class Chapter;
class Episode;
class Quest;
class Stage;
}  // namespace pmaster

namespace master {

struct ChapterMaster {
  static List<pmaster::Chapter> FindAllInPeriod();
};

struct EpisodeMaster {
  static List<pmaster::Episode> FindAllInPeriodByChapterId(uint32_t id);
};

struct QuestMaster {
  static Rows<pmaster::Quest> FindAllByEpisodeId(uint32_t id);
};

// The additional reward for the first clear of an episode's last stage; 0 for other stages.
uint32_t EpisodeRewardGroupId(const pmaster::Stage& stage);

List<pmaster::Episode> FindEpisodeList(const pmaster::Chapter& chapter);  // currently open ones
Rows<pmaster::Quest> FindQuestList(const pmaster::Episode& episode);

}  // namespace master
