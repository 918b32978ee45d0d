// The client's side of one guild war: its copy of the model, and who the player is in it. It outlives the field, so
// that the war goes on while the player fights a battle.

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

  // In every fixed step the model takes one too, after the frames that came.
  WarSgl();

  // Replaces the model. The field that shows it must be built afterwards.
  void WarInit(std::string_view snapshot);
  // Forgets the war.
  void Leave();

  // None before the first snapshot. Only the server's frames change it.
  engine::CheckedShared<const War> GetWar() const { return war; }
  // The own player; none while it isn't in the war.
  ConstPlayerPtr GetPlayer() const;
  const Team& GetTeam() const { return GetWar()->TeamOf(GetPlayer()->team); }
  bool IsMe(int number) const { return number == playerNo; }
  // The sides see the field from their own end: Blue has it turned by 180 degrees.
  bool IsTurned() const;

  // Shows the message's text, with `param` in place of {0}; nothing if it has none.
  void EnqueueMessage(Message::Enum id, const std::string& param = "");
  rx::Observable<std::string> OnGenericMessage() const { return genericMessages; }

  uint64_t playerId = 0;
  int playerNo = kEmptyPlayerNo;
  // The war's state, or Battle while the own player fights.
  eWarState myState = eWarState::Room;
  std::optional<WarResult> resultInfo;  // once the war is over
  std::bitset<4> hasNewPins;            // by pin number: not yet shown
  eShowMapType showMapType{};           // how the full map shows; after a battle it does so again
  rx::SerialDisposable chat;            // joins or leaves the war's channel

 private:
  friend class WebuSocketManager;  // receives the frames

  engine::CheckedShared<War> war;
  rx::Subject<std::string> genericMessages;
  rx::CompositeDisposable subscriptions;
};

}  // namespace gvg
