#include "features/economy/presents/rules/present.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "master/master_util.h"
#include "proto/reward.pb.h"

namespace economy {
namespace {

std::string DirectOrMasterText(const std::string& direct, uint32_t textId) {
  return direct.empty() && textId != 0 ? master::MasterUtil::GetText(textId) : direct;
}

common::BonusSource PrimitiveOf(const proto::PresentBoxDetail& entry) {
  const auto& info = entry.box_info();
  common::BonusSource source{
      .type = common::ToBonusType(info.target_type()), .id = info.target_id(), .quantity = info.quantity()};
  if (entry.has_equipment_info()) {
    const auto& piece = entry.equipment_info();
    source.id = piece.equipment_id();
    source.rarity = piece.rarity();
    source.equipmentLevel = piece.level();
    source.equipmentEnhancement = piece.enhancement();
    source.isProtection = piece.is_protected() != 0;
  } else if (entry.has_rune_info()) {
    source.id = entry.rune_info().rune_id();
    source.isProtection = entry.rune_info().is_protected() != 0;
  }
  return source;
}

}  // namespace

PresentPtr Present::Create(PresentOwner owner, const proto::PresentBoxDetail& entry) {
  const auto& info = entry.box_info();
  const auto present = std::make_shared<Present>();
  if (!info.expired_at().empty()) {
    const auto end = app::AppDateTime::TryParseDateTime(info.expired_at());
    if (!end) {
      engine::LogWarning("Unexpected format datetime: " + info.expired_at());
      return nullptr;
    }
    present->period = app::Period::Until(*end);
  }
  present->id = {owner, info.id()};
  present->senderName = info.sender_nick_name();
  present->title = present->senderName.empty() ? DirectOrMasterText(info.present_title(), info.text_present_title())
                                               : app::Term("PresentBox/GiftTitle", present->senderName).ToString();
  present->description = DirectOrMasterText(info.present_description(), info.text_present_description());
  present->primitive = PrimitiveOf(entry);
  return present;
}

rx::Guard Present::Reserve() {
  ++reservations;
  UpdateState();
  return rx::Guard([this] {
    --reservations;
    UpdateState();
  });
}

void Present::MarkAsLost() {
  isLost = true;
  UpdateState();
}

std::optional<common::Bonus> BonusOfPresent(const common::BonusSource& primitive) {
  if (primitive.type == common::BonusType{}) return {};
  try {
    return common::BonusFactory::Create(primitive);
  } catch (const engine::ArgumentError& error) {
    engine::LogWarning(error.what());
    return {};
  }
}

bool SubPresentBox::Match(PresentOwner of, uint32_t from) const {
  return of == owner && (owner == PresentOwner::Account || from == sender);
}

PresentPtr SubPresentBox::Find(PresentId id) const {
  const auto found = std::ranges::find(Presents(), id, &Present::id);
  return found == Presents().end() ? nullptr : *found;
}

void SubPresentBox::Replace(PresentList listed) {
  for (const PresentPtr& present : Presents()) {
    if (std::ranges::find(listed, present) == listed.end()) present->MarkAsLost();
  }
  presents = std::move(listed);
}

}  // namespace economy
