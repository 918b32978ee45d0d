// The way into co-op play. A screen that offers it owns one, and the dialogs end with it:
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

  // The player's party, else the matching that runs, else the choice between finding and making one.
  void Open();
  // The parties for a stage; 0 is any.
  void OpenSearch(uint32_t stageId, bool isGuildMemberOnly);

 private:
  engine::Task<> Connect(std::function<void()> open);
  void OpenMenu();
  void OpenMenuSelector();
  void OpenSearchDialog(uint32_t stageId, bool isGuildMemberOnly);
  std::shared_ptr<ui::BaseDialog> ShowSearch(uint32_t stageId, bool isGuildMemberOnly);
  void OpenManagement(bool isAutoMatchingOnly);
  engine::Task<> CreateParty(LumoParty::RoomVisibility::Enum visibility, int32_t maxPlayers);

  // One dialog at a time.
  void Hold(std::shared_ptr<ui::BaseDialog> next);
  void CloseDialog();

  party::PartyInstance* party = nullptr;  // from the first connection on
  std::shared_ptr<ui::BaseDialog> dialog;
  rx::SerialDisposable connecting;
};

}  // namespace social
