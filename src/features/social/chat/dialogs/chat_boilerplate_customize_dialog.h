// The chat settings: window, tabs, set phrases and automatic lines. The window's side, its first tab and the feed
// change at once; the rest is saved with the save button.

#pragma once

#include <map>

#include "engine/ui/input_field.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/toggle.h"
#include "features/social/chat/rules/chat_option.h"
#include "features/social/chat/rules/chat_setting.h"
#include "ui/controls/radio_button_group.h"
#include "ui/dialogs/open_closable.h"
#include "ui/tabs/general_tab_group.h"

namespace social {

class ChatBoilerplateCustomizeDialog : public ui::ClosableDialogView<> {
 public:
  void Setup();

 private:
  enum class TabType { Setting, AreaAndBattle, AutoTalk };

  void Created() override;
  void SetUpTabs();
  void FollowSettings();
  void LoadAreaAndBattle();
  void LoadAutoTalk();
  void LoadSetting();
  void ShowSaved(engine::InputField& input, const std::string& text);
  bool IsChanged() const;
  void Save();
  engine::Task<> Reset();
  engine::Task<> Exit();

  void SetUpChatSorting();
  void TabSelectAction(ChatCategory category);

  engine::Ref<ui::TabButtonGroup> tabGroup{this, "tabGroup"};
  engine::RefList<engine::SceneObject> pages{this, "pages", 3};  // in the order of TabType
  engine::RefList<engine::InputField> areaPhrases{this, "areaPhrases", int(ChatSetting::Phrases)};
  engine::RefList<engine::InputField> battlePhrases{this, "battlePhrases", int(ChatSetting::Phrases)};
  // In the order of ChatSetting::AutoTalkLines.
  engine::RefList<engine::InputField> autoTalkLines{this, "autoTalkLines", 10};
  engine::Ref<engine::ScrollArea> phraseScroll{this, "phraseScroll"}, lineScroll{this, "lineScroll"};
  engine::Ref<ui::RadioButtonGroup> position{this, "position"}, defaultCategory{this, "defaultCategory"};
  engine::Ref<engine::Toggle> simpleChatExcludeWorld{this, "simpleChatExcludeWorld"};
  engine::Ref<ui::TabButtonGroup> sortingTabs{this, "sortingTabs"};
  engine::Ref<engine::Button> resetButton{this, "resetButton"}, saveButton{this, "saveButton"};

  std::optional<ui::GeneralTabGroup<TabType>> tabs;
  std::map<const engine::InputField*, std::string> saved;  // the texts in the form that the fields show
  std::vector<ChatCategory> categoryOrder;
  std::optional<ChatCategory> pickedCategory;  // the first of two tabs that will swap places
  rx::CompositeDisposable ofSorting;
};

}  // namespace social
