/*
 * Builds icon data for conditions. The sprite is looked up by a name made from the enum, and a
 * condition without one yields an empty optional. GetConditionIconId gives the id that also serves
 * to remove the icon later, so it must return the same value for the same condition. Its three
 * overloads start from different bases to keep their ids apart.
 */
#include "features/battle/hud/conditions/condition_icon_data_creator.h"

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "master/enumeration_texts.h"

namespace battle {
namespace {

engine::SpritePtr ConditionSprite(const std::string& name) {
  return assets::ResourceContext::Instance().Get<engine::Sprite>("ConditionIcons-" + name);
}

std::optional<ConditionIconData> BuffIcon(DependencyParam param, ConditionDichotomy dichotomy, uint32_t id,
                                          const std::string& suffix) {
  const auto sprite = ConditionSprite("pm_" + engine::EnumName(param));
  if (!sprite) return std::nullopt;
  const std::string subject = master::Localize(param) + suffix;
  const auto name = dichotomy == ConditionDichotomy::Good ? app::Term("Battle/LabelUpper", subject)
                                                          : app::Term("Battle/LabelDowner", subject);
  // The priority stays 0, so buffs sort behind ailments of the same side that have a higher one.
  return ConditionIconData{.id = id, .sprite = sprite, .dichotomy = dichotomy, .name = name};
}

}  // namespace

uint32_t ConditionIconDataCreator::GetConditionIconId(Ailment ailment) {
  return 100'000'000 + static_cast<uint32_t>(ailment);
}

uint32_t ConditionIconDataCreator::GetConditionIconId(DependencyParam param) {
  return 200'000'000 + static_cast<uint32_t>(param);
}

uint32_t ConditionIconDataCreator::GetConditionIconId(const AccumBuffKey& key) {
  // The number takes the last three digits, so param 12 with number 3 gives 300'012'003. It must
  // stay between 0 and 999, or the ids of neighbouring params would overlap.
  return 300'000'000 + static_cast<uint32_t>(key.param) * 1000 + static_cast<uint32_t>(key.number);
}

std::optional<ConditionIconData> ConditionIconDataCreator::CreateAilmentIconData(const AilmentData& ailment,
                                                                                 int32_t remainingCount) {
  const auto sprite = ConditionSprite("ailment_" + engine::EnumName(ailment.ailment));
  const AilmentDichotomy side = Dichotomy(ailment.ailment);
  if (!sprite || side == AilmentDichotomy::None) return std::nullopt;
  return ConditionIconData{
      .id = GetConditionIconId(ailment.ailment),
      .sprite = sprite,
      .dichotomy = side == AilmentDichotomy::Good ? ConditionDichotomy::Good : ConditionDichotomy::Bad,
      .priority = ailment.priority,
      .remainingCount = remainingCount,
      .name = ailment.name};
}

std::optional<ConditionIconData> ConditionIconDataCreator::CreateBuffDebuffIconData(DependencyParam param,
                                                                                    int32_t level,
                                                                                    ConditionDichotomy dichotomy) {
  auto icon = BuffIcon(param, dichotomy, GetConditionIconId(param), "");
  // The level becomes the number of copies: level 3 makes ConditionIcon::IconDatas return this
  // icon three times.
  if (icon) icon->count = level;
  return icon;
}

std::optional<ConditionIconData> ConditionIconDataCreator::CreateBuffDebuffIconData(const AccumBuffKey& key,
                                                                                    int32_t accumCount,
                                                                                    ConditionDichotomy dichotomy) {
  auto icon = BuffIcon(key.param, dichotomy, GetConditionIconId(key), app::Term("Battle/LabelAccum"));
  // Here count keeps its default of 1, so the icon appears once and SetIcon writes the total on
  // it, such as ×5.
  if (icon) icon->accumCount = accumCount;
  return icon;
}

}  // namespace battle
