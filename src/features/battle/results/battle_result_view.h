// The result screen: it shows the pages of a battle's sequence one after the other.

#pragma once

#include <deque>

#include "engine/rx/subject.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "features/battle/results/rules/battle_result_model.h"
#include "features/battle/results/rules/battle_result_sequence.h"

namespace scene {
struct BattleResultArgs;
}

namespace battle {

class BattleResultPage;
class JobLvUpPage;
class RankUpPage;
class TowerButtonsPage;

class BattleResultView : public engine::Component {
 public:
  BattleResultView();
  ~BattleResultView() override;

  // For a view with these pages only: all of them take long to build.
  static engine::Layout LayoutFor(const std::vector<BattleResultPages>& pages);

  // Starts the pages.
  void Setup(const scene::BattleResultArgs& args, BattleResultModel result, const BattleResultSequence& sequence);
  // After the last page, and by the skip button, the back key or a tower's leave button.
  rx::Observable<rx::Unit> ObserveClose() const { return closed; }
  void EndEntry();  // see TowerButtonsPage

 private:
  engine::Task<> RunPages(std::vector<BattleResultPages> sequence, bool showsFirstAbyssAlert);
  engine::Task<> RequestPage(BattleResultPage& page);
  engine::Task<> Hold(bool offersTap);
  void ShowTapToProceed(bool isShown);
  std::vector<BattleResultPage*> Panels() const;

  engine::Ref<engine::RawImage> battleCapture{this, "battleCapture"};
  engine::Ref<engine::Button> skipResultButton{this, "skipResultButton"}, tapNextButton{this, "tapNextButton"};
  engine::Ref<engine::SceneObject> tapNextLabel{this, "tapNextLabel"};
  engine::Ref<engine::CanvasGroup> rightGroupCanvas{this, "rightGroupCanvas"};
  engine::Ref<BattleResultPage> jobLvUpPage{this, "jobLvUpPage", engine::MadeAs<JobLvUpPage>()};
  engine::Ref<BattleResultPage> rankUpPage{this, "rankUpPage", engine::MadeAs<RankUpPage>()};
  engine::Ref<TowerButtonsPage> towerButtonsPage{this, "towerButtonsPage"};
  std::deque<engine::Ref<BattleResultPage>> otherPages;

  std::optional<BattleResultModel> model;
  std::optional<double> autoProceedSeconds;  // none: only a tap leads on
  size_t backKeyRequests = 0;                // when nothing lies over it
  bool doProceed = false;
  rx::Subject<rx::Unit> closed;
};

}  // namespace battle
