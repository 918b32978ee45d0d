// The chat settings of this device, shared by all its players. They load at the first use; Save writes changes.

#pragma once

#include <array>
#include <string>
#include <vector>

#include "app/singleton.h"
#include "engine/rx/subject.h"
#include "net/chat/chat_category.h"

namespace social {

enum class DispPosition { Left, Right };

class ChatSetting : public app::Singleton<ChatSetting> {
 public:
  static constexpr size_t Phrases = 15;
  static constexpr size_t BattleEndPhrases = 4;

  ChatSetting();
  void Save() const;

  // Resets the lines to the defaults in the current language.
  void ResetAutoTalk();
  void ResetBoilerPlate();
  void ResetSetting();

  DispPosition Position() const { return position; }
  void SetPosition(DispPosition value);
  rx::Observable<DispPosition> ObserveChangePosition() const { return positionChanged; }

  net::ChatCategory DefaultCategory() const { return defaultCategory; }
  void SetDefaultCategory(net::ChatCategory category);

  void SetChatCategoryOrder(const std::vector<net::ChatCategory>& order);
  rx::Observable<std::vector<net::ChatCategory>> ObserveChangeCategoryOrder() const { return orderChanged; }

  // Tells whether the chat feed in menus leaves out this category.
  bool ContainsSimpleChatExcludeCategory(net::ChatCategory category) const;

  // Phrases that the player posts with one tap.
  std::array<std::string, Phrases> areaPhrase, battlePhrase;
  std::array<std::string, BattleEndPhrases> battleEndPhrase;
  // Lines that are posted automatically. `loss` is for the defeat of the player's character.
  std::string iEnterLobby, otherEnterLobby, exitLobby, ready, startBattle, otherLevelUp, revival, winBoss, win, loss;
  static std::vector<std::string ChatSetting::*> AutoTalkLines();  // all automatic lines, in this order

  std::vector<net::ChatCategory> chatCategoryOrder;  // empty for the default order
  bool simpleChatExcludeWorldCategory = false;

 private:
  void Load(const std::string& text);

  DispPosition position = DispPosition::Right;
  net::ChatCategory defaultCategory = net::ChatCategory::World;
  rx::Subject<DispPosition> positionChanged;
  rx::Subject<std::vector<net::ChatCategory>> orderChanged;
};

}  // namespace social
