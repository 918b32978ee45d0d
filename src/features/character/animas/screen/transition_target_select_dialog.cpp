#include "features/character/animas/screen/transition_target_select_dialog.h"

#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"

namespace character {

rx::Disposable TransitionTargetSelectDialogView::Open(const Anima& anima, std::function<void(uint32_t)> onSelected) {
  const uint32_t story = anima.RelatedStage()->id(), triggerQuest = anima.TriggerQuestStage()->id();
  return ui::OpenChoice<TransitionTargetSelectDialogView>(
      [story, triggerQuest](auto& view) { view.Setup(story, triggerQuest); }, std::move(onSelected));
}

void TransitionTargetSelectDialogView::Setup(uint32_t storyStage, uint32_t triggerQuestStage) {
  const auto contents = master::ContentsMaster::FindInPeriodByType(proto::ContentsType::TriggerQuest);
  dungeonBattleStartCostView->Object().SetActive(contents != nullptr);
  if (contents) {
    const auto cost = dungeons::DungeonBattleStartCost::Find(contents->contents_resource_id(), triggerQuestStage);
    dungeonBattleStartCostView->SetBattleStartCost(cost);
    dungeonBattleStartCostView->SetVisibleCost(!cost.IsFree());
  }
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(std::nullopt); })
                << storyQuestButton->ObserveClick().Subscribe([this, storyStage](auto) { SendResult(storyStage); })
                << triggerQuestButton->ObserveClick().Subscribe(
                       [this, triggerQuestStage](auto) { SendResult(triggerQuestStage); });
}

}  // namespace character
