#include "features/items/inventory/rules/master_item.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/items.h"
#include "pmaster/event.pb.h"
#include "pmaster/item.pb.h"
#include "schema/enumeration.h"

namespace items {

uint32_t MaxStack(const pmaster::Item& row) {
  return row.max_stack() != 0 ? row.max_stack() : std::numeric_limits<uint32_t>::max();
}

MasterItem::MasterItem(const pmaster::Item& row)
    : row(row),
      id(row.id()),
      itemCategory(schema::Known<proto::ItemCategory::Enum>(row.type())),
      itemSubCategory(
          schema::Member<proto::ItemSubCategory::Enum>(row.sub_category()).value_or(proto::ItemSubCategory::None)),
      rarityType(schema::Known<proto::Rarity::Enum>(row.rarity())),
      maxStackQuantity(MaxStack(row)),
      canUse(row.can_use() == 1),
      name(master::ItemName(row)),
      description(master::MasterUtil::GetText(row.text_description())),
      labelText(row.text_label() != 0 ? master::MasterUtil::GetText(row.text_label()) : ""),
      iconAssetPath(std::to_string(row.resource_id())) {}

bool MasterItem::IsBox() const { return master::IsBox(itemCategory); }
bool MasterItem::IsInvisibleInBag() const { return master::IsInvisibleInBag(itemCategory); }
bool MasterItem::IsBoostItemForGuildMember() const { return master::IsBoostItemForGuildMember(row); }

bool MasterItem::IsBreedingItem() const {
  using Category = proto::ItemCategory;
  constexpr Category::Enum kMaterials[] = {
      Category::EquipmentLevelUpMaterial,
      Category::EquipmentEvolutionMaterial,
      Category::EquipmentLimitBreakMaterial,
      Category::EquipmentEnhancementMaterial,
      Category::EquipmentEnhancementBoostMaterial,
      Category::WeaponSkillLevelMaterial,
      Category::RuneMaterialProtect,
      Category::RuneLvDown,
      Category::EquipmentLimitBreakMaterialEvent,
      Category::EquipmentEnhancementInheritMaterial,
  };
  return std::ranges::count(kMaterials, itemCategory) > 0;
}

bool MasterItem::CanDonation() const {
  using Category = proto::ItemCategory;
  return itemCategory == Category::HollyBeastSummonMaterial || itemCategory == Category::GuildMaterial ||
         itemCategory == Category::GuildWarehouseRushItem;
}

bool MasterItem::IsSell() const {
  if (row.sell_price() == 0) return false;
  if (row.event_id() == 0) return true;
  const auto event = master::Find<pmaster::Event>(row.event_id());
  return !event || !master::IsInPeriod(*event);
}

std::string MasterItem::QuantityToString(uint32_t quantity) { return engine::Format("{0:#,#}", quantity); }
std::string MasterItem::QuantityValidZeroToString(uint32_t quantity) { return engine::Format("{0:#,0}", quantity); }

engine::Checked<const MasterItem> MasterItemRepository::Find(uint32_t id) {
  const auto row = master::Find<pmaster::Item>(id);
  if (!row) {
    engine::LogError(engine::Format("Master item(id={0}) not found.", id));
    return nullptr;
  }
  return &master::MasterRepository::Derived<MasterItemRepository>().cache.try_emplace(id, *row).first->second;
}

}  // namespace items
