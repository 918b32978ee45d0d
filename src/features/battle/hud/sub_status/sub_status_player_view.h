// The panel above an ally, or above an opponent in the arena.

#pragma once

#include "features/battle/hud/sub_status/sub_status_view.h"
#include "features/social/lobby/party_chat_balloon_view.h"

namespace battle {

class BattleDeckData;

class SubStatusPlayerView : public SubStatusView {
 public:
  SubStatusPlayerView& Setup(const BattleDeckData& deck);

  void SetBalloonMessage(std::string message);
  void PopPassiveSkillMessage(std::string message);

 private:
  void Follow(const BattleCharacterData& character) override;
  void ShowVisibility(bool requested, bool alive) override;

  engine::Ref<engine::SceneObject> subStatusRoot{this, "subStatusRoot"};
  engine::Ref<engine::SceneObject> beginnerIcon{this, "beginnerIcon", engine::Optional};
  engine::Ref<social::PartyChatBalloonView> chatBalloon{this, "chatBalloon", engine::Optional};
  engine::RefList<FadingText> passiveSkillMessage{this, "passiveSkillMessage", 3};
  size_t messageIndex = 0;
};

// Its layout has no name, target mark or speech balloon.
class SubStatusArenaView : public SubStatusPlayerView {};

}  // namespace battle
