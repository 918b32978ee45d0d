// The story: chapters, their episodes and the quests of those.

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

// What the first clear of an episode's last stage pays besides the stage's own rewards; 0 for any other stage.
uint32_t EpisodeRewardGroupId(const pmaster::Stage& stage);

List<pmaster::Episode> FindEpisodeList(const pmaster::Chapter& chapter);  // those open now
Rows<pmaster::Quest> FindQuestList(const pmaster::Episode& episode);

}  // namespace master
