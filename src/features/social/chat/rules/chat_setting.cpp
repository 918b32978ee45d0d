#include "features/social/chat/rules/chat_setting.h"

#include <nlohmann/json.hpp>

#include "app/save_data/save_data.h"
#include "app/text/localized_format_string.h"
#include "features/social/chat/rules/channel_holder.h"

namespace social {
namespace {

using app::Term;
using engine::Format;
using net::ChatCategory;
using nlohmann::json;

constexpr struct {
  const char* savedName;
  std::string ChatSetting::* text;
  const char* defaultTerm;
} kAutoTalk[] = {
    {"IEnterLobby", &ChatSetting::iEnterLobby, "Chat/IEnterLobby"},
    {"OtherEnterLobby", &ChatSetting::otherEnterLobby, "Chat/OtherEnterLobby"},
    {"ExitLobby", &ChatSetting::exitLobby, "Chat/ExitLobby"},
    {"Ready", &ChatSetting::ready, "Chat/Ready"},
    {"StartBattle", &ChatSetting::startBattle, "Chat/StartBattle"},
    {"OtherLevelUp", &ChatSetting::otherLevelUp, "Chat/OtherLevelup"},
    {"Revival", &ChatSetting::revival, "Chat/Revival"},
    {"WinBoss", &ChatSetting::winBoss, "Chat/WinBoss"},
    {"Win", &ChatSetting::win, "Chat/Win"},
    {"Loss", &ChatSetting::loss, "Chat/Loss"},
};

// Keeps the current value if the member is missing or has another type.
template <class T>
void ReadSaved(const json& saved, const char* name, T& value) {
  try {
    value = saved.at(name).get<T>();
  } catch (const json::exception&) {
  }
}

bool IsKnownCategory(ChatCategory category) { return category >= ChatCategory::World && category <= ChatCategory::Gvg; }

}  // namespace

std::vector<std::string ChatSetting::*> ChatSetting::AutoTalkLines() {
  std::vector<std::string ChatSetting::*> lines;
  for (const auto& line : kAutoTalk) lines.push_back(line.text);
  return lines;
}

ChatSetting::ChatSetting() {
  const auto saved = app::SaveData::Instance().GetData(app::SaveDataKey::ChatSetting);
  if (saved && !saved->empty()) {
    Load(*saved);
    return;
  }
  ResetAutoTalk();
  ResetBoilerPlate();
  ResetSetting();
}

void ChatSetting::Load(const std::string& text) {
  const json saved = json::parse(text, nullptr, false);
  ReadSaved(saved, "AreaPhrase", areaPhrase);
  ReadSaved(saved, "BattlePhrase", battlePhrase);
  ReadSaved(saved, "BattleEndPhrase", battleEndPhrase);
  for (const auto& line : kAutoTalk) ReadSaved(saved, line.savedName, this->*line.text);
  ReadSaved(saved, "DispPositionSetting", position);
  ReadSaved(saved, "DefaultCategorySetting", defaultCategory);
  ReadSaved(saved, "chatCategoryOrder", chatCategoryOrder);
  ReadSaved(saved, "SimpleChatExcludeWorldCategorySetting", simpleChatExcludeWorldCategory);

  std::erase_if(chatCategoryOrder, [](ChatCategory category) { return !IsKnownCategory(category); });
  SetDefaultCategory(IsKnownCategory(defaultCategory) ? defaultCategory : ChatCategory::World);
  ChannelHolder::Instance().category = defaultCategory;
}

void ChatSetting::Save() const {
  json saved{{"AreaPhrase", areaPhrase},
             {"BattlePhrase", battlePhrase},
             {"BattleEndPhrase", battleEndPhrase},
             {"DispPositionSetting", position},
             {"DefaultCategorySetting", defaultCategory},
             {"chatCategoryOrder", chatCategoryOrder},
             {"SimpleChatExcludeWorldCategorySetting", simpleChatExcludeWorldCategory}};
  for (const auto& line : kAutoTalk) saved[line.savedName] = this->*line.text;
  auto& saveData = app::SaveData::Instance();
  saveData.SetData(app::SaveDataKey::ChatSetting, saved.dump(-1, ' ', false, json::error_handler_t::replace));
  saveData.SaveSync();
}

void ChatSetting::ResetAutoTalk() {
  for (const auto& line : kAutoTalk) this->*line.text = Term(line.defaultTerm).ToString();
}

void ChatSetting::ResetBoilerPlate() {
  for (size_t i = 0; i < Phrases; ++i) {
    areaPhrase[i] = Term(Format("Chat/BoilerPlate{0}", i)).ToString();
    battlePhrase[i] = Term(Format("Chat/BattleBoilerPlate{0}", i)).ToString();
  }
  for (size_t i = 0; i < BattleEndPhrases; ++i)
    battleEndPhrase[i] = Term(Format("Chat/BattleEndPhrase{0}", i)).ToString();
}

void ChatSetting::ResetSetting() {
  SetPosition(DispPosition::Right);
  SetDefaultCategory(ChatCategory::World);
  simpleChatExcludeWorldCategory = false;
}

void ChatSetting::SetPosition(DispPosition value) {
  position = value;
  positionChanged.OnNext(value);
}

void ChatSetting::SetChatCategoryOrder(const std::vector<ChatCategory>& order) {
  if (chatCategoryOrder == order) return;
  chatCategoryOrder = order;
  orderChanged.OnNext(order);
}

void ChatSetting::SetDefaultCategory(ChatCategory category) {
  defaultCategory = category;
  ChannelHolder::Instance().defaultCategory = category;
}

bool ChatSetting::ContainsSimpleChatExcludeCategory(ChatCategory category) const {
  return simpleChatExcludeWorldCategory && net::ToSubscriptionCategory(category) == ChatCategory::World;
}

}  // namespace social
