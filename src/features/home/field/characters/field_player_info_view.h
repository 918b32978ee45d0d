// The name plate above a character.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/social/lobby/party_chat_balloon_view.h"
#include "features/social/titles/player_title_views.h"

namespace home {

class FieldPlayerInfoView : public engine::Component {
 public:
  void SetPlayerName(std::string name) { playerName->SetText(std::move(name)); }
  void SetPlayerNameActive(bool isShown) { playerName->Object().SetActive(isShown); }
  void SetGuildName(std::string name);                                       // an empty name hides the line
  void SetPlayerTitle(uint32_t titleId) { title->SetPlayerTitle(titleId); }  // 0 hides the title
  void SetGuildIcon(const assets::GuildSymbolData& symbol) { guildSymbolIconView->Load(symbol); }
  void SetLeader(bool isLeader) { leaderIcon->SetActive(isLeader); }
  // Shows the speech mark of an NPC who has something to say.
  void SetNpcFukidashiActive(bool isShown) { npcFukidashi->SetActive(isShown); }
  void SetPartyChatMessage(std::string text) { partyChatBalloonView->EnqueueMessage(std::move(text)); }
  glm::vec2 FrameSize() const { return engine::RectTransform::Of(*frame).Size(); }  // of the part with the names

 private:
  engine::Ref<engine::SceneObject> frame{this, "frame"};
  engine::Ref<engine::Text> playerName{this, "playerName"}, guildName{this, "guildName"};
  engine::Ref<social::PlayerTitleDefinitionView> title{this, "title"};
  engine::Ref<common::GuildSymbolIconView> guildSymbolIconView{this, "guildSymbolIconView"};
  engine::Ref<engine::SceneObject> guildNameObject{this, "guildNameObject"};
  engine::Ref<engine::SceneObject> leaderIcon{this, "leaderIcon"}, npcFukidashi{this, "npcFukidashi"};
  engine::Ref<social::PartyChatBalloonView> partyChatBalloonView{this, "partyChatBalloonView"};
};

}  // namespace home
