/*
 * Turns a line, category, slot or skin position into the name of a field in the JobDeck message
 * and finds it through protobuf's descriptor. Callers can then read and write any position through
 * one type, without a switch over the many flat fields. The names must match the message exactly,
 * and the constructor throws when no field has the name. Get and Set go through reflection and
 * hide whether the field has 32 or 64 bits.
 */
#include "features/character/decks/rules/deck_fields.h"

#include "engine/checked.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/character/decks/rules/deck_constants.h"
#include "puser/job.pb.h"

namespace character {
namespace {

// Must keep the order of DeckConstants::EquipmentCategories, since IndexOf supplies the index:
// Weapon is front, Armor is rear.
constexpr std::array kCategoryFields{"front", "rear", "accessory1", "accessory2"};
// Indexed by the numeric value of SkinPosition, so a change in that enum's order has to be
// repeated here.
constexpr std::array kSkinFields{"stylish_head", "stylish_body", "costume", "stylish_weapon", "stylish_device"};

std::string LinePrefix(int line) { return "line" + std::to_string(CheckLineIndex(line) + 1) + "_"; }

}  // namespace

DeckField::DeckField(const std::string& name) : field(puser::JobDeck::descriptor()->FindFieldByName(name)) {
  if (!field) throw engine::ArgumentOutOfRange("A deck has no position " + name + ".", "name");
}

DeckField DeckField::Main(int line, DeckCategory category) {
  return DeckField(LinePrefix(line) + "main_" + kCategoryFields[DeckConstants::IndexOf(category)]);
}

DeckField DeckField::Sub(int line, DeckCategory category, int slot) {
  return DeckField(LinePrefix(line) + "sub" + std::to_string(slot + 1) + "_" +
                   kCategoryFields[DeckConstants::IndexOf(category)]);
}

DeckField DeckField::Skin(int line, SkinPosition position) {
  return DeckField(LinePrefix(line) + "main_" + engine::At(kSkinFields, static_cast<size_t>(position)));
}

DeckField DeckField::SkinFlag(int line) { return DeckField(LinePrefix(line) + "stylish_flag"); }

uint64_t DeckField::Get(const puser::JobDeck& record) const {
  const auto& access = *record.GetReflection();
  // Reflection requires the accessor that matches the field's type, and a mismatch is a fatal
  // error in protobuf. Anything that is not uint32 is taken to be uint64.
  return field->cpp_type() == field->CPPTYPE_UINT32 ? access.GetUInt32(record, field) : access.GetUInt64(record, field);
}

void DeckField::Set(puser::JobDeck& record, uint64_t value) const {
  const auto& access = *record.GetReflection();
  if (field->cpp_type() == field->CPPTYPE_UINT32) return access.SetUInt32(&record, field, static_cast<uint32_t>(value));
  access.SetUInt64(&record, field, value);
}

int CheckLineIndex(int index) {
  if (index >= 0 && index < DeckConstants::Lines) return index;
  throw engine::ArgumentOutOfRange(engine::Format("Deck line index out of range {0}/{1}.", index, DeckConstants::Lines),
                                   "index");
}

}  // namespace character
