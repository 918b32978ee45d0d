// A post that looks for party members or for help in a raid. Its button joins the party; the player's own posts have
// none.

#pragma once

#include "engine/ui/text.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "net/chat/realtime_system.h"

namespace social {

struct ChatAttachment;

class ChatPartyRecruitMessage : public engine::Component {
 public:
  void SetData(const net::ChatPost& value);
  rx::Observable<rx::Unit> ObserveTapAuthor() const { return thumbnail->ObserveOnTapButton(); }

 private:
  void Created() override;
  engine::Task<> ShowTitle(ChatAttachment attachment);
  engine::Task<> Join();

  engine::Ref<common::ThumbnailPlayerIconView> thumbnail{this, "thumbnail"};
  engine::Ref<engine::Text> nicknameText{this, "nicknameText"}, jobText{this, "jobText"};
  engine::Ref<engine::Text> contentText{this, "contentText"}, timeText{this, "timeText"};
  engine::Ref<engine::Text> stageNameText{this, "stageNameText"}, difficultyText{this, "difficultyText"};
  engine::Ref<engine::SceneObject> difficultyRoot{this, "difficultyRoot"};
  engine::Ref<engine::Button> joinButton{this, "joinButton", engine::Optional};
  net::ChatPost data;
  rx::SerialDisposable titleLoad;
};

}  // namespace social
