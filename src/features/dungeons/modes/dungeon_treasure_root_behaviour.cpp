/*
 * Fills the treasure screen in two steps: ShowArea sets the fever and the reward icon, which
 * belong to the whole content, and ShowStage the player's records for one stage. The fever view
 * reports when a fever begins or ends, and the part for the time outside a fever is switched to
 * match.
 */
#include "features/dungeons/modes/dungeon_treasure_root_behaviour.h"

#include "app/text/localized_format_string.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/dungeons/modes/rules/dungeon_treasure.h"

namespace dungeons {

void DungeonTreasureFeverTimeView::Created() {
  subscriptions << feverView->ObserveInFever().Subscribe(
      [this](bool isInFever) { notFeverRoot->SetActive(!isInFever); });
}

void DungeonTreasureFeverTimeView::SetFever(const DungeonFever& fever) {
  feverView->SetDungeonFever(fever);
  rateText->SetText(app::Term("Dungeon/LabelActiveFeverRate", fever.times));
  const auto& windows = fever.timer.PlayableDateTimeList();
  // The number of texts is fixed at three, so spare ones are hidden: with two windows, the third
  // text goes off and windows[2] is never read.
  for (size_t i = 0; i < timeTexts.size(); ++i) {
    timeTexts[i]->Object().SetActive(i < windows.size());
    if (i < windows.size())
      timeTexts[i]->SetText(engine::Format("{0:HH:mm}〜{1:HH:mm}", windows[i].start, windows[i].end));
  }
}

void DungeonTreasureRootBehaviour::ShowArea(const AreaPtr&) {
  // The content of this screen has to carry a fever.
  feverTimeView->SetFever(*dungeon.content->Fever());
  // The bonus is given by type alone, so the icon stands for a kind of reward and its quantity is
  // hidden.
  dodoIconView->SetBonus(common::BonusFactory::Create(common::BonusSource{.type = common::BonusType::Dodo}));
  dodoIconView->ShowQuantity(false);
  dodoIconView->OpenDetailsOnTap();
}

// The record is read once per stage: a battle leaves the screen, and a skip doesn't change it.
void DungeonTreasureRootBehaviour::ShowStage(const StagePtr& stage) {
  const auto record = DungeonTreasureStageRecord::Of(stage->Id());
  rank->SetText(record.RankRecordToString());
  dodo->SetText(record.DodoRecordToString());
  additionalDodo->SetText(record.AdditionalDodoRecordToString());
}

}  // namespace dungeons
