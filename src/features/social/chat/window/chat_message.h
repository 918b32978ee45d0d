// A message with its author. The player's own messages have another layout.

#pragma once

#include "engine/ui/text.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "net/chat/realtime_system.h"

namespace social {

// Shows the author and the time of the post.
void ShowAuthor(const proto::ChatPost& post, common::ThumbnailPlayerIconView& thumbnail, engine::Text& nickname,
                engine::Text& job, engine::Text& time);

class ChatMessage : public engine::Component {
 public:
  void SetData(const net::ChatPost& value);
  rx::Observable<rx::Unit> ObserveTapAuthor() const { return thumbnail->ObserveOnTapButton(); }

 private:
  void Created() override;
  void AskForRelief();

  engine::Ref<common::ThumbnailPlayerIconView> thumbnail{this, "thumbnail"};
  engine::Ref<engine::Text> nicknameText{this, "nicknameText"}, jobText{this, "jobText"};
  engine::Ref<engine::Text> contentText{this, "contentText"}, timeText{this, "timeText"};
  engine::Ref<engine::Button> reliefButton{this, "reliefButton", engine::Optional};
  net::ChatPost data;
  rx::SerialDisposable reliefDialog;
};

}  // namespace social
