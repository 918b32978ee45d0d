// The screen of every mode: its areas, of which one is shown with its stages. With an `areaListView` in its layout the
// screen begins with that list, and back returns to it; otherwise it shows the only area.
//
//   class DungeonHeroRootBehaviour : public ModeScreen {
//    public:
//     DungeonHeroRootBehaviour() : ModeScreen({.type = DungeonType::Hero, .mayStart = &NeedsParty}) {}
//
//    private:
//     void ShowArea(const AreaPtr& area) override;   // its own parts
//   };

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/dungeons/menu/area_detail/dungeon_area_detail_view.h"
#include "features/dungeons/menu/area_list/dungeon_area_list_view.h"
#include "features/dungeons/modes/rules/find_dungeon.h"
#include "features/dungeons/stages/party/dungeon_auto_matching_button_view.h"
#include "features/dungeons/stages/start/dungeon_battle_entry.h"
#include "features/dungeons/stages/start/dungeon_battle_start_cost_view.h"
#include "proto/enum_system.pb.h"
#include "scene/args/dungeon_args.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/tabs/tab_button_group.h"

namespace dungeons {

// The scene's argument, kept in the history. Without one it names the content of that type that is open now.
std::shared_ptr<scene::DungeonSceneParameter> DungeonArgOf(scene::Scene& scene, DungeonType type);

// The dungeon type of a scene that several types share: that of its argument, or else the first type that is open now.
DungeonType TypeOfVisit(const scene::Scene& scene, std::initializer_list<DungeonType> types);

// Tells the player that nothing is open there, and goes back.
engine::Task<> LeaveClosed(engine::Weak<scene::Scene> scene);

// Tells players without a party that they need one.
engine::Task<bool> NeedsParty(StagePtr stage);

class ModeScreen : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 protected:
  // How cleared stages are fought again and again.
  enum class Repeats {
    None,
    ByButton,    // a button of their own, whose dialog begins the run
    ByStart,     // the same dialog, whenever such a stage is started
    SetUpFirst,  // the button only sets up the run, and the start button begins it
  };

  struct Mode {
    DungeonType type;
    proto::FunctionalTutorialID::Enum tutorial = proto::FunctionalTutorialID::Init;  // Init: none
    bool launchesTutorial = true;         // on the first visit; otherwise only its help button shows it
    std::optional<AreaOrder> order = {};  // the order of the area list; none: that of the dungeon
    DungeonBattleEntry::Kind entry = DungeonBattleEntry::Kind::Alone;
    engine::Task<bool> (*mayStart)(StagePtr) = nullptr;  // asked before a battle
    bool spendsItems = false;                            // asks before a battle spends items
    Repeats repeats = Repeats::None;
    bool hasMusic = true;
  };
  explicit ModeScreen(const Mode& mode);

  // ---- for the mode's own parts; an area comes before its stage

  virtual void ShowArea(const AreaPtr&) {}
  virtual void ShowStage(const StagePtr&) {}

  virtual void OpenAreas();                 // called once the dungeon is loaded; only an area list may be empty
  void OpenTabs(ui::TabButtonGroup& tabs);  // one for each area, in place of the list
  void SelectArea(const AreaPtr& area);
  void ReloadDungeon();  // reads the rules of its areas again, and shows the same stage

  Mode mode;
  Dungeon dungeon;
  std::shared_ptr<scene::DungeonSceneParameter> arg;
  std::weak_ptr<DungeonBattleEntry> entry;

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::SceneObject> areaPage{this, "areaPage"};
  engine::Ref<DungeonAreaDetailView> areaDetailView{this, "areaDetailView"};
  // Only some layouts have a list.
  engine::Ref<DungeonAreaListView> areaListView{this, "areaListView", engine::Optional, engine::LaidOut{"null"}};

 private:
  void BindStages(scene::Scene& scene);
  void SelectStage(const StagePtr& stage);
  void ShowList();
  engine::Task<> Start();
  engine::Task<bool> ConfirmItems(StagePtr stage) const;

  // Only some layouts have these.
  engine::Ref<DungeonBattleStartCostView> battleStartCost{this, "battleStartCost", engine::Optional,
                                                          engine::LaidOut{"null"}};
  engine::Ref<DungeonAutoMatchingButtonView> autoMatchingButtonView{this, "autoMatchingButtonView", engine::Optional,
                                                                    engine::LaidOut{"null"}};
  engine::Ref<engine::SceneObject> boostMark{this, "boostMark", engine::Optional, engine::LaidOut{"null"}};
};

}  // namespace dungeons
