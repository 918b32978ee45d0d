// Opens the party stream when it is needed, and reopens it after a loss.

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

  // Makes one attempt, which all concurrent callers share. Returns true at once if the stream is open.
  engine::Task<bool> ConnectAsync();
  // Makes five attempts with dialogs in between. After the last one, closing the dialog restarts the client.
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
