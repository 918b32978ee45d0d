// "dungeon_abyss": stages without a limit, which pay more during the player's daily fever.

#pragma once

#include "features/dungeons/modes/mode_screen.h"
#include "features/dungeons/stages/time/dungeon_fever_extension_button_view.h"

namespace dungeons {

// Screen of the abyss, made from ModeScreen by settings and two overridden steps. OpenAreas sets
// up what lasts as long as the screen, and ShowStage what changes with the selected stage. Refresh
// serves both for the fever and the intrude button.
class DungeonAbyssRootBehaviour : public ModeScreen {
 public:
  DungeonAbyssRootBehaviour()
      : ModeScreen({.type = DungeonType::Abyss,
                    .tutorial = proto::FunctionalTutorialID::DungeonAbyss,
                    .entry = DungeonBattleEntry::Kind::Open,
                    .repeats = Repeats::ByStart}) {}

 private:
  void OpenAreas() override;
  void ShowStage(const StagePtr& stage) override;
  void RememberFirstClear() const;
  // Can be repeated at any time, also without a selected stage.
  void Refresh();

  // The root is shown only while fever seconds are left; the icon is set by the boost alone.
  engine::Ref<engine::SceneObject> feverRoot{this, "feverRoot"}, boostIcon{this, "boostIcon"};
  engine::Ref<engine::Text> feverRemainTimeText{this, "feverRemainTimeText"};
  engine::Ref<DungeonFeverExtensionButtonView> feverExtensionButtonView{this, "feverExtensionButtonView"};
  engine::Ref<engine::Button> intrudeButton{this, "intrudeButton"};
  engine::Ref<engine::SceneObject> messageFirstClearObj{this, "messageFirstClearObj"};
};

}  // namespace dungeons
