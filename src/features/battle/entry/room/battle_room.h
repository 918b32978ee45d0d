// Shared by all entries: the player's ready state, the options of the room, and the wait for the server's answer.

#pragma once

#include "engine/rx/disposable.h"
#include "engine/task/task.h"
#include "features/battle/entry/rules/entry_data.h"
#include "realtime/service/room.h"

namespace battle {

// The player's ready state in a battle room. The party lobby has an implementation of its own.
class IBattleReady {
 public:
  virtual ~IBattleReady() = default;
  virtual void On() = 0;
  virtual void Off() = 0;
};

class BattleReady final : public IBattleReady {
 public:
  static BattleReady& Instance();
  void On() override;
  void Off() override;
};

struct BattleRoomBuilder {
  static realtime::RoomOptions CreateOptions(const EntryData& data);
  static realtime::Table CreateMatchingProperty(const EntryData& data);
  static realtime::RoomOptions CreateGvgOptions(uint8_t maxPlayers);
};

// Returns "stage_id" and "mode". Throws ArgumentError if the stage id is 0.
realtime::Table BaseEntryParameters(const EntryData& data, EntryMode mode);

// Throws InvalidOperation if the client is in a room.
void RequireNoRoom();
// Returns whether leaving succeeded, when the client can enter another room.
engine::Task<bool> LeaveRoom(bool keepsPlace = false);
// Clears the ready state and leaves the room for good. Waits for an entry that is in progress.
engine::Task<> AbandonRoom();
// Returns when no answer is possible any more: the client has lost the room, or has waited too long.
engine::Task<> UntilEntryIsLost();
// Shows the "connecting" sign and locks input until the result is disposed.
rx::Disposable ShowEntering();

}  // namespace battle
