// The dialog in which the player selects the cleared dungeons of an area that will be reset.

#pragma once

#include "features/guild/dungeon/rules/dungeon_guild_area.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/lists/scroll_list_controller.h"

namespace engine {
class Text;
class Toggle;
}  // namespace engine
namespace dungeons {
class DungeonDifficultyIconView;
}
namespace ui {
class CommonButtonCurrencyView;
}

namespace guild {

uint64_t CurrentResetPrice(uint64_t price);  // with the player's present boosts
std::string ResetPriceText(uint64_t price);  // the same as text, such as "1,200"

class DungeonGuildResetListNodeView : public engine::Component {
 public:
  DungeonGuildResetListNodeView();
  ~DungeonGuildResetListNodeView() override;

  void Show(const DungeonGuildBossGroup& group, bool isChosen);
  rx::Observable<bool> ObserveChosen() const;

 private:
  engine::Ref<engine::Toggle> checkBox{this, "checkBox"};
  engine::Ref<dungeons::DungeonDifficultyIconView> difficultyIcon{this, "difficultyIcon"};
  engine::Ref<engine::Text> difficultyText{this, "difficultyText"}, textResetCost{this, "textResetCost"};
};

class DungeonGuildResetDialogView : public ui::ClosableDialogView<std::vector<uint32_t>> {
 public:
  // Returns the ids of the dungeons whose reset the player has confirmed. `guild` contains the guild's moon sand.
  static engine::Task<std::vector<uint32_t>> Ask(GuildAreaPtr area, std::shared_ptr<const pmisc::Guild> guild);

  DungeonGuildResetDialogView();
  ~DungeonGuildResetDialogView() override;

 private:
  void Created() override;
  void Setup(const DungeonGuildArea& area, std::shared_ptr<const pmisc::Guild> value);
  void Choose(const BossGroupPtr& group, bool isChosen);
  void ShowTotal();
  uint64_t Total() const;
  engine::Task<> Reset();

  engine::Ref<engine::Text> textDungeonName{this, "textDungeonName"};
  engine::Ref<engine::Text> textTotalCost{this, "textTotalCost"};
  engine::Ref<engine::Text> textPossessionMoon{this, "textPossessionMoon"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Button> buttonCancel{this, "buttonCancel"};
  engine::Ref<ui::CommonButtonCurrencyView> buttonReset{this, "buttonReset"};

  std::shared_ptr<const pmisc::Guild> guild;
  std::vector<BossGroupPtr> resettable, chosen;
  std::optional<ui::ScrollListController<DungeonGuildResetListNodeView, BossGroupPtr>> list;
  rx::CompositeDisposable choices;
};

}  // namespace guild
