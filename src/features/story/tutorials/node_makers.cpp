/*
 * Chooses which list nodes become tutorial targets. Each maker compares the node's data with what
 * its tutorial step needs and then binds the button to an event code; a node that doesn't fit gets
 * an empty handle.
 */
#include "features/story/tutorials/node_makers.h"

#include "app/stored_data/job_deck_queries.h"
#include "engine/errors.h"
#include "pmaster/item.pb.h"
#include "proto/enum_item.pb.h"
#include "puser/job.pb.h"

namespace story {
namespace {

using ui::TutorialEvCode;

rx::Disposable MarkIfFirst(engine::Button& button, TutorialEvCode::Enum code) {
  // The first fitting node takes the code. With two equal materials in a list, the second finds
  // the code in use and stays unmarked.
  if (ui::TutorialEventSystem::Contains(code)) return {};
  return ui::TutorialEventMaker::BindToButton(button, code);
}

}  // namespace

EquippedWeaponNodeMaker::EquippedWeaponNodeMaker(TutorialEvCode::Enum code) : code(code) {
  if (code == TutorialEvCode::None) throw engine::ArgumentError("Invalid tutorial event code.", "code");
}

rx::Disposable EquippedWeaponNodeMaker::Mark(engine::Button& button, uint64_t equipmentId) const {
  const auto deck = app::CurrentJobDeck(app::StoredContext::Instance());
  // Without a current deck there is no main weapon to compare with, so nothing is marked.
  if (!deck || deck->line1_main_front() != equipmentId) return {};
  return MarkIfFirst(button, code);
}

rx::Disposable MaterialItemNodeMaker::Mark(engine::Button& button, const pmaster::Item& item) const {
  if (item.sub_category() != proto::ItemSubCategory::SubCategory1 || item.rank() != 1) return {};
  if (item.type() == proto::ItemCategory::EquipmentLevelUpMaterial)
    return MarkIfFirst(button, TutorialEvCode::Blacksmith_LevelUpItemNode);
  if (item.type() == proto::ItemCategory::EquipmentEnhancementMaterial)
    return MarkIfFirst(button, TutorialEvCode::Blacksmith_EnhancementItemNode);
  return {};
}

}  // namespace story
