#include "features/social/chat/dialogs/chat_boilerplate_customize_dialog.h"

#include "app/text/localized_format_string.h"
#include "engine/text/blank.h"
#include "features/social/chat/chat_colors.h"
#include "features/social/chat/window/chat_tab.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/tabs/tab_button_view.h"

namespace social {
namespace {

using app::Term;

constexpr const char* kLeft = "Left";
constexpr const char* kRight = "Right";
constexpr const char* kWorld = "World";
constexpr const char* kGuild = "Guild";

}  // namespace

void ChatBoilerplateCustomizeDialog::Created() {
  SetUpTabs();
  RunOn(ObserveCloseClicked(), [this] { return Exit(); });
  RunOn(resetButton->ObserveClick(), [this] { return Reset(); });
  subscriptions << saveButton->ObserveClick().Subscribe([this](auto) {
    Save();
    SendResult();
  });
}

void ChatBoilerplateCustomizeDialog::Setup() {
  LoadAreaAndBattle();
  LoadAutoTalk();
  LoadSetting();
  FollowSettings();
}

void ChatBoilerplateCustomizeDialog::SetUpTabs() {
  tabs.emplace(*tabGroup);
  tabs->Setup({tabs->CreateTabNode(TabType::Setting, Term("Chat/Setting"), "UpTabIcon_Settings03"),
               tabs->CreateTabNode(TabType::AreaAndBattle, Term("Chat/FixedPhrase"), "UpTabIcon_Settings02"),
               tabs->CreateTabNode(TabType::AutoTalk, Term("Chat/AutoTalk"), "UpTabIcon_Settings03")});
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](TabType shown) {
    for (size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(i == size_t(shown));
  });
}

void ChatBoilerplateCustomizeDialog::FollowSettings() {
  auto& setting = ChatSetting::Instance();
  subscriptions << position->ObserveSelectedValue().Skip(1).Subscribe([&setting](const std::string& value) {
    setting.SetPosition(value == kLeft ? DispPosition::Left : DispPosition::Right);
  }) << defaultCategory->ObserveSelectedValue().Skip(1).Subscribe([&setting](const std::string& value) {
    setting.SetDefaultCategory(value == kGuild ? ChatCategory::Guild : ChatCategory::World);
  }) << simpleChatExcludeWorld->ObserveOn().Skip(1).Subscribe([&setting](bool isOn) {
    setting.simpleChatExcludeWorldCategory = isOn;
  });
}

void ChatBoilerplateCustomizeDialog::ShowSaved(engine::InputField& input, const std::string& text) {
  input.SetText(text);
  saved[&input] = input.String();
}

// An empty phrase shows its default text again.
void ChatBoilerplateCustomizeDialog::LoadAreaAndBattle() {
  const auto& setting = ChatSetting::Instance();
  for (size_t i = 0; i < ChatSetting::Phrases; ++i) {
    const std::string& area = setting.areaPhrase[i];
    const std::string& battle = setting.battlePhrase[i];
    ShowSaved(*areaPhrases[i],
              engine::IsBlank(area) ? Term(engine::Format("Chat/BoilerPlate{0}", i)).ToString() : area);
    ShowSaved(*battlePhrases[i],
              engine::IsBlank(battle) ? Term(engine::Format("Chat/BattleBoilerPlate{0}", i)).ToString() : battle);
  }
}

void ChatBoilerplateCustomizeDialog::LoadAutoTalk() {
  const auto lines = ChatSetting::AutoTalkLines();
  for (size_t i = 0; i < lines.size(); ++i) ShowSaved(*autoTalkLines[i], ChatSetting::Instance().*lines[i]);
}

void ChatBoilerplateCustomizeDialog::LoadSetting() {
  const auto& setting = ChatSetting::Instance();
  position->SelectByValue(setting.Position() == DispPosition::Left ? kLeft : kRight);
  defaultCategory->SelectByValue(setting.DefaultCategory() == ChatCategory::Guild ? kGuild : kWorld);
  simpleChatExcludeWorld->SetOn(setting.simpleChatExcludeWorldCategory);
  categoryOrder = CompleteTabOrder(setting.chatCategoryOrder);
  SetUpChatSorting();
}

bool ChatBoilerplateCustomizeDialog::IsChanged() const {
  return categoryOrder != CompleteTabOrder(ChatSetting::Instance().chatCategoryOrder) ||
         std::ranges::any_of(saved, [](const auto& entry) { return entry.first->String() != entry.second; });
}

engine::Task<> ChatBoilerplateCustomizeDialog::Exit() {
  if (IsChanged() && !co_await ui::Confirm(Term("Dialog/CloseUnsaved"))) co_return;
  SendResult();
}

void ChatBoilerplateCustomizeDialog::Save() {
  auto& setting = ChatSetting::Instance();
  for (size_t i = 0; i < ChatSetting::Phrases; ++i) {
    setting.areaPhrase[i] = areaPhrases[i]->String();
    setting.battlePhrase[i] = battlePhrases[i]->String();
  }
  const auto lines = ChatSetting::AutoTalkLines();
  for (size_t i = 0; i < lines.size(); ++i) setting.*lines[i] = autoTalkLines[i]->String();
  setting.SetChatCategoryOrder(categoryOrder);
  setting.Save();
}

engine::Task<> ChatBoilerplateCustomizeDialog::Reset() {
  auto& setting = ChatSetting::Instance();
  switch (tabs->Selected()) {
    case TabType::Setting:
      if (!co_await ui::Confirm(Term("Chat/DoResetSetting?"))) co_return;
      setting.ResetSetting();
      co_return LoadSetting();
    case TabType::AreaAndBattle:
      if (!co_await ui::Confirm(Term("Chat/DoResetBoilerPlate?"))) co_return;
      setting.ResetBoilerPlate();
      co_return LoadAreaAndBattle();
    case TabType::AutoTalk:
      if (!co_await ui::Confirm(Term("Chat/DoResetAutoTalk?"))) co_return;
      setting.ResetAutoTalk();
      co_return LoadAutoTalk();
  }
}

// ---- the order of the tabs: two taps change places, and two on one tab change nothing

void ChatBoilerplateCustomizeDialog::SetUpChatSorting() {
  pickedCategory.reset();
  ofSorting.Clear();
  std::vector<ui::TabNodePtr> nodes;
  for (const ChatCategory category : categoryOrder) nodes.push_back(CreateChatTab(category));
  sortingTabs->Setup(nodes);
  for (size_t i = 0; i < nodes.size(); ++i) {
    auto* const tab = sortingTabs->FindView(nodes[i]);
    tab->SetFrame(ChatCategoryColor(categoryOrder[i]));
    ofSorting << tab->ObserveClick().Subscribe(
        [this, category = categoryOrder[i]](auto) { TabSelectAction(category); });
  }
}

void ChatBoilerplateCustomizeDialog::TabSelectAction(ChatCategory category) {
  if (!pickedCategory) {
    pickedCategory = category;
    return;
  }
  std::iter_swap(std::ranges::find(categoryOrder, *pickedCategory), std::ranges::find(categoryOrder, category));
  SetUpChatSorting();
}

}  // namespace social
