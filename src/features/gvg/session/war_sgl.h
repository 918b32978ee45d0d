// The client's state of one guild war: its copy of the model, and the own player in it. It outlives the field, so that
// the war goes on while the player fights a battle.

#pragma once

#include <bitset>

#include "app/singleton.h"
#include "engine/rx/subject.h"
#include "features/gvg/war/rules/protocol/war_result.h"
#include "features/gvg/war/rules/war.h"
#include "proto/enum_guild.pb.h"

namespace gvg {

class WarSgl : public app::Singleton<WarSgl> {
 public:
  using Message = proto::GvgGeneralMessage;

  // Steps the model in every fixed step, after the received frames.
  WarSgl();

  // Replaces the model. Rebuild the field afterwards.
  void WarInit(std::string_view snapshot);
  // Discards the war.
  void Leave();

  // Null before the first snapshot. Only the server's frames change the war.
  engine::CheckedShared<const War> GetWar() const { return war; }
  // The own player; null while they aren't in the war.
  ConstPlayerPtr GetPlayer() const;
  const Team& GetTeam() const { return GetWar()->TeamOf(GetPlayer()->team); }
  bool IsMe(int number) const { return number == playerNo; }
  // Tells whether the own side is Blue, which sees the field rotated by 180 degrees.
  bool IsTurned() const;

  // Shows a message with `param` in place of {0}. Messages without a text are ignored.
  void EnqueueMessage(Message::Enum id, const std::string& param = "");
  rx::Observable<std::string> OnGenericMessage() const { return genericMessages; }

  uint64_t playerId = 0;
  int playerNo = kEmptyPlayerNo;
  // The war's state, or Battle while the own player fights.
  eWarState myState = eWarState::Room;
  std::optional<WarResult> resultInfo;  // set once the war is over
  std::bitset<4> hasNewPins;            // by pin number: pins that the player hasn't seen yet
  eShowMapType showMapType{};           // how the full map shows; kept for the return from a battle
  rx::SerialDisposable chat;            // the membership in the war's chat channel

 private:
  friend class WebuSocketManager;  // applies the frames

  engine::CheckedShared<War> war;
  rx::Subject<std::string> genericMessages;
  rx::CompositeDisposable subscriptions;
};

}  // namespace gvg
