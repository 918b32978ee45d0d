// Lists the stages for which auto matching runs, with the time since its start.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "ui/lists/scroll_list_controller.h"

namespace social {

struct MatchingStage {
  uint32_t stageId = 0;
  int64_t startAt = 0;     // in Unix seconds
  bool canCancel = false;  // false for members
};

class MatchingQuest : public engine::Component {
 public:
  void SetStage(const MatchingStage& value);
  rx::Observable<uint32_t> ObserveCancel() const;  // emits the stage's id

 private:
  void Update() override;

  engine::Ref<engine::Text> area{this, "area"}, stage{this, "stage"}, difficulty{this, "difficulty"};
  engine::Ref<engine::Text> time{this, "time"};
  engine::Ref<engine::Button> cancel{this, "cancel"};
  MatchingStage shown;
};

class AutoMatchingView : public engine::Component {
 public:
  void SetStages(std::vector<MatchingStage> stages);
  void UpdatePrivileges(bool isLeader, bool isMemberMax);

  rx::Observable<rx::Unit> ObserveMatching() const { return matchingButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveAllCancel() const { return allCancelButton->ObserveClick(); }
  rx::Observable<uint32_t> ObserveCancel() const { return cancel; }

 private:
  engine::Ref<ui::VerticalScrollView> content{this, "content"};
  engine::Ref<engine::Button> matchingButton{this, "matchingButton"}, allCancelButton{this, "allCancelButton"};
  std::optional<ui::ScrollListController<MatchingQuest, MatchingStage>> controller;
  bool hasStages = false;
  rx::Subject<uint32_t> cancel;
  rx::CompositeDisposable rows;
};

}  // namespace social
