// Enumerations by which the master data classifies characters.

#pragma once

#include <cstdint>

namespace pmaster {
class Monster;
class Npc;
}  // namespace pmaster

namespace figures {

// The kind of model: pmaster.Monster.character_type, pmaster.Npc.character_type.
enum class CharacterType : uint32_t { Avatar = 1, Npc = 2, Monster = 3 };

// The value of pmaster.Monster.size.
enum class CharacterSize : uint32_t { Empty, XS, S, M, L, XL };

// The body class, which determines where attackers and cameras aim: pmaster.Monster.damage_target_position_type.
enum class DamageTargetPositionType : uint32_t { Human = 1, Smale, Midium, Large, UltraLarge, Extra01, Extra02 };

// The attach points of a model.
enum class LocationType {
  EffectRoot,
  EffectSpineCenter,
  Head,
  Effect01,
  Effect02,
  Effect03,
  Effect04,
  Effect05,
  WeakPoint01,
  Eextension01,
  Eextension02,
};
inline constexpr int kLocationTypeCount = 11;

// Unknown values of newer servers are replaced by common ones: a monster or NPC of medium size.
CharacterType TypeOf(const pmaster::Monster& row);
CharacterType TypeOf(const pmaster::Npc& row);
CharacterSize SizeOf(const pmaster::Monster& row);  // never Empty

// Selects the table of eye and mouth offsets.
enum class FaceType { Avatar, NPC };

}  // namespace figures
