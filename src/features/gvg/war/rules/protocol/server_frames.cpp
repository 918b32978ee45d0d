/*
 * Reads and writes the battle record, whose tail is a list of tagged items, and turns the reason
 * for a refused construction into a message.
 */
#include "features/gvg/war/rules/protocol/server_frames.h"

namespace gvg {

void BattleInfoRecord::WriteTo(WireWriter& wire) const {
  wire(battleId, winner, scores);
  for (const auto& player : players) wire(eBattleInfoType::Player, player);
  // Zero is left out, and the reader's default of 0 stands in for it.
  if (monsterHp != 0) wire(eBattleInfoType::Monster, monsterHp);
  if (facilityHp != 0) wire(eBattleInfoType::Facility, facilityHp);
}

void BattleInfoRecord::ReadFrom(WireReader& wire) {
  wire(battleId, winner, scores);
  while (!wire.IsAtEnd()) {
    // An unknown item is skipped by its tag only.
    const auto tag = wire.Next<eBattleInfoType>();
    if (tag == eBattleInfoType::Player) players.push_back(wire.Next<PlayerItem>());
    if (tag == eBattleInfoType::Monster) wire(monsterHp);
    if (tag == eBattleInfoType::Facility) wire(facilityHp);
  }
}

std::optional<proto::GvgGeneralMessage::Enum> from_server::Construction::FailureMessage() const {
  using Message = proto::GvgGeneralMessage;
  // On success `value` is a facility id, which mustn't be taken for a flag: facility 4 would read
  // as PersonInArea.
  switch (ok ? 0 : value) {
    case LackMaterial:
      return Message::LackMaterial;
    case IllegalityArea:
      return Message::IllegalityArea;
    case PersonInArea:
      return Message::PersonInArea;
    case CouldNotBuildBarrier:
      return Message::CouldNotBuildBarrier;
    default:
      return std::nullopt;
  }
}

}  // namespace gvg
