// The result screen. It shows the pages of a battle's sequence one after the other.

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

  // Returns a layout with these pages only, because building all pages takes long.
  static engine::Layout LayoutFor(const std::vector<BattleResultPages>& pages);

  // Shows the first page.
  void Setup(const scene::BattleResultArgs& args, BattleResultModel result, const BattleResultSequence& sequence);
  // Emits after the last page, and when the player leaves by the skip button, the back key or a tower's leave button.
  rx::Observable<rx::Unit> ObserveClose() const { return closed; }
  void EndEntry();  // see TowerButtonsPage::EndEntry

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
  std::optional<double> autoProceedSeconds;  // empty: wait for a tap
  size_t backKeyRequests = 0;                // the number of back-key handlers when no dialog is open
  bool doProceed = false;
  rx::Subject<rx::Unit> closed;
};

}  // namespace battle
