// The chat, over any screen:
//
//   ChatWindow::Open();
//   ChatWindow::OpenDirectChat(playerSummary);
//
// It stays open while the player goes from screen to screen, but for a guild or a lobby that it leads to.

#pragma once

#include <functional>

namespace proto {
class PlayerSummary;
}
namespace zuzoderaz {
class ChatGroup;
}

namespace social {

struct ChatWindow {
  static void Open();
  static void Close();
  static void OpenDirectChat(const proto::PlayerSummary& partner);
  // Invites the player into one of one's own groups.
  static void OpenInviteTargetPlayerDialog(const proto::PlayerSummary& player);
  // Has the player pick a group.
  static void OpenGroupSelectDialog(std::function<void(const zuzoderaz::ChatGroup&)> onSelected);
};

}  // namespace social
