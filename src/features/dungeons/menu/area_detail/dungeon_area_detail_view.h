// The main panel of most modes: an area, and the buttons that start, repeat or skip its selected stage.

#pragma once

#include "features/dungeons/menu/area_detail/dungeon_area_view.h"
#include "features/dungeons/stages/party/party_button_view.h"
#include "features/dungeons/stages/start/around_button_view.h"
#include "features/dungeons/stages/start/dungeon_battle_start_button_view.h"
#include "features/dungeons/stages/start/dungeon_skip_button_view.h"

namespace dungeons {

class DungeonAreaDetailView : public engine::Component {
 public:
  DungeonAreaView& AreaView() const { return *areaView; }
  DungeonBattleStartButtonView& StartButton() const { return *startButtonView; }

  void SetHasRepeats(bool value) { hasRepeats = value; }  // whether cleared stages can be fought again and again

  rx::Observable<rx::Unit> OnClickStartObservable() const { return startButtonView->OnClickStartObservable(); }
  rx::Observable<rx::Unit> OnClickRepeatObservable() const { return aroundButtonView->ObserveTrigger(); }
  rx::Observable<DungeonSkipResult> OnSkipedObservable() const;  // emits after a skip with items or with a bought try

 protected:
  void Created() override;

 private:
  void ShowStage(const StagePtr& stage);
  void ShareStageWithParty();
  engine::Task<> Skip();
  engine::Task<> OpenEquipmentRecords();

  engine::Ref<DungeonAreaView> areaView{this, "areaView"};
  engine::Ref<engine::SceneObject> footer{this, "footer"};
  engine::Ref<DungeonBattleStartButtonView> startButtonView{this, "startButtonView"};
  engine::Ref<DungeonSkipButtonView> skipButtonView{this, "skipButtonView"};
  engine::Ref<AroundButtonView> aroundButtonView{this, "aroundButtonView"};
  engine::Ref<engine::Button> equipmentUsageRanking{this, "equipmentUsageRanking"};
  engine::Ref<PartyButtonView> partyButtonView{this, "partyButtonView"};

  bool hasRepeats = true;
  rx::Subject<DungeonSkipResult> skipped;
  rx::SerialDisposable repeatWatch, recordsDialog;
};

}  // namespace dungeons
