/*
 * Resolves a rune's texts, checks whether it suits a piece and collects the runes of a group,
 * holding no state of its own.
 */
#include "features/items/equipment/rules/rune_extensions.h"

#include "engine/text/format.h"
#include "master/enumeration_texts.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "master/queries/runes.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/rune.pb.h"
#include "proto/enum_item.pb.h"
#include "schema/enumeration.h"

namespace items {

// Id 0 means no text, so it skips the look-up.
std::string RuneExtensions::GetText(uint32_t textId) { return textId == 0 ? "" : master::MasterUtil::GetText(textId); }
std::string RuneExtensions::GetName(const pmaster::Rune& rune) { return GetText(rune.text_name()); }
std::string RuneExtensions::GetLabelText(const pmaster::Rune& rune) { return GetText(rune.text_label()); }

std::string RuneExtensions::GetMaterialText(const pmaster::Rune& rune) {
  // The type picks the format string, and the localized rarity is its argument.
  return engine::Format(master::GetMaterialText(schema::Known<proto::RuneType::Enum>(rune.type())),
                        master::Localize(schema::Known<proto::Rarity::Enum>(rune.rarity())));
}

bool RuneExtensions::IsEventRune(const pmaster::Rune& rune) { return rune.icon_resource_id() != 0; }

bool RuneExtensions::IsValidatedEquippedExRune(const pmaster::Rune& rune, const pmaster::Equipment& equipment) {
  // Only Member runes are tied to a character; a rune of another type passes whatever the member
  // ids are.
  return rune.type() != proto::RuneType::Member || rune.member_id() == equipment.member_id();
}

master::List<pmaster::Rune> RuneExtensions::GetRunesByGroup(uint32_t groupId) {
  master::List<pmaster::Rune> group;
  // Walks the whole table, so the result keeps the table's order, and an unused group id gives an
  // empty list.
  for (const auto* rune : master::MasterRepository::Get<pmaster::Rune>()) {
    if (rune->group_id() == groupId) group.push_back(rune);
  }
  return group;
}

}  // namespace items
