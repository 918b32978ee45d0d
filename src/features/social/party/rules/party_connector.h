// Decides when the party stream is opened, and opens it again after a loss.

#pragma once

#include <memory>

#include "engine/task/task.h"

namespace realtime {
class MultiplayView;
}

namespace social::party {

class PartySystem;

class PartyConnector {
 public:
  PartyConnector(PartySystem& party, std::shared_ptr<realtime::MultiplayView> view)
      : party(party), view(std::move(view)) {}
  ~PartyConnector();

  // One attempt, shared by all who ask meanwhile. True at once if the stream stands.
  engine::Task<bool> ConnectAsync();
  // Five attempts with dialogs between them. After the last, closing the dialog restarts the client.
  engine::Task<bool> ConnectUntilSuccess();

 private:
  engine::Task<bool> Connect();
  engine::Task<> KeepConnected();

  PartySystem& party;
  std::shared_ptr<realtime::MultiplayView> view;
  engine::Task<bool> attempt;
  engine::Task<> reconnecting;
};

}  // namespace social::party
