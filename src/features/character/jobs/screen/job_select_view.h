// The list of jobs beside the skill board, and what a locked job asks for.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "features/character/jobs/rules/player_job.h"
#include "ui/lists/recycle_prefab.h"

namespace character {

class JobSkillRepository;

class JobSelectButton : public engine::Component {
 public:
  void Show(const PlayerJob& job, bool isShown, bool hasBadge);
  rx::Observable<rx::Unit> ObserveClicked() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, levelText{this, "levelText"};
  engine::Ref<engine::SceneObject> selected{this, "selected"}, lockObj{this, "lockObj"}, badge{this, "badge"},
      shownMark{this, "shownMark"};
};

class JobSelectView : public engine::Component {
 public:
  // The current job is selected, and an arrow leads from `shown` to its board. A badge marks a job that can be learned,
  // or has a skill that can.
  void Show(JobSkillRepository& boards, const PlayerJob& shown);
  rx::Observable<PlayerJob> ObserveJobClicked() const { return jobClicked; }

 private:
  engine::Ref<engine::ScrollArea> scrollView{this, "scrollView"};
  engine::Nested<ui::RecyclePrefab<JobSelectButton>> jobs{this, "jobs"};
  rx::Subject<PlayerJob> jobClicked;
  rx::CompositeDisposable clicks;
};

// Hidden for a learned job.
class JobLockConditionView : public engine::Component {
 public:
  void Set(const PlayerJob& job);

 private:
  engine::Ref<engine::Text> jobName{this, "jobName"}, description{this, "description"};
  engine::RefList<engine::Text> conditions{this, "conditions", 2};
};

}  // namespace character
