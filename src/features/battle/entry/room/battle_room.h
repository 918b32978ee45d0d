// What all entries share: the player's ready state, the room's options, and the wait for the server's answer.

#pragma once

#include "engine/rx/disposable.h"
#include "engine/task/task.h"
#include "features/battle/entry/rules/entry_data.h"
#include "realtime/service/room.h"

namespace battle {

// The party lobby has its own.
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

// "stage_id" and "mode". A stage id of 0 is an ArgumentError.
realtime::Table BaseEntryParameters(const EntryData& data, EntryMode mode);

// An InvalidOperation in a room.
void RequireNoRoom();
// Whether it succeeded. Ends once the client can enter another room.
engine::Task<bool> LeaveRoom(bool keepsPlace = false);
// Leaves the room for good, if the client is in one or about to be, and is no longer ready.
engine::Task<> AbandonRoom();
// Ends when no answer can be expected any more: the room is lost, or the server has been silent for too long.
engine::Task<> UntilEntryIsLost();
// The connecting sign and the input lock of a running entry.
rx::Disposable ShowEntering();

}  // namespace battle
