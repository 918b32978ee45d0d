#include "figures/models/character_kinds.h"

#include "pmaster/monster.pb.h"
#include "pmaster/npc.pb.h"
#include "schema/enumeration.h"

namespace figures {

namespace {

// Model ids have seven digits. A shorter id is the equipment of an avatar.
template <class Row>
CharacterType KnownTypeOf(const Row& row, CharacterType withModel) {
  constexpr uint32_t kFirstModel = 1'000'000;
  return schema::Known(row.character_type(), row.model_id() < kFirstModel ? CharacterType::Avatar : withModel);
}

}  // namespace

CharacterType TypeOf(const pmaster::Monster& row) { return KnownTypeOf(row, CharacterType::Monster); }
CharacterType TypeOf(const pmaster::Npc& row) { return KnownTypeOf(row, CharacterType::Npc); }

CharacterSize SizeOf(const pmaster::Monster& row) {
  const auto size = schema::Known(row.size(), CharacterSize::M);
  return size == CharacterSize::Empty ? CharacterSize::M : size;
}

}  // namespace figures
