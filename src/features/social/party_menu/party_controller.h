// Opens the party menu. A screen with co-op play owns a controller, which closes its dialogs when it is destroyed:
//
//   social::PartyController partyMenu;
//
//   partyMenu.Open();

#pragma once

#include "engine/task/task_owner.h"
#include "streaming/party.pb.h"

namespace ui {
class BaseDialog;
}

namespace social {

namespace party {
class PartyInstance;
}

class PartyController : engine::TaskOwner {
 public:
  PartyController() = default;
  ~PartyController();

  // Opens the player's party, or else the running matching, or else the choice between searching and creating a party.
  void Open();
  // Searches parties for a stage; 0 is any stage.
  void OpenSearch(uint32_t stageId, bool isGuildMemberOnly);

 private:
  engine::Task<> Connect(std::function<void()> open);
  void OpenMenu();
  void OpenMenuSelector();
  void OpenSearchDialog(uint32_t stageId, bool isGuildMemberOnly);
  std::shared_ptr<ui::BaseDialog> ShowSearch(uint32_t stageId, bool isGuildMemberOnly);
  void OpenManagement(bool isAutoMatchingOnly);
  engine::Task<> CreateParty(LumoParty::RoomVisibility::Enum visibility, int32_t maxPlayers);

  // Replaces the open dialog.
  void Hold(std::shared_ptr<ui::BaseDialog> next);
  void CloseDialog();

  party::PartyInstance* party = nullptr;  // set at the first connection
  std::shared_ptr<ui::BaseDialog> dialog;
  rx::SerialDisposable connecting;
};

}  // namespace social
