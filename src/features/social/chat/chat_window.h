// The chat window, which opens over any screen:
//
//   ChatWindow::Open();
//   ChatWindow::OpenDirectChat(playerSummary);
//
// It stays open when the player changes screens, unless it led the player to a guild or a lobby.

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
  // Opens the player's own groups to invite `player` into one of them.
  static void OpenInviteTargetPlayerDialog(const proto::PlayerSummary& player);
  // Lets the player select a group.
  static void OpenGroupSelectDialog(std::function<void(const zuzoderaz::ChatGroup&)> onSelected);
};

}  // namespace social
