#include "ui/styles/color_palette.h"

#include <array>
#include <map>

#include "engine/text/format.h"
#include "engine/ui/theme.h"

namespace ui {

engine::Color TextColorPalette::ToColor(ColorName name) {
  using enum ColorName;
  static const std::map<ColorName, std::string_view> themeNames = {{FightingPower, "heading"},
                                                                   {PlusValue, "good"},
                                                                   {MinusValue, "bad"},
                                                                   {Active, "text"},
                                                                   {NonActive, "muted"},
                                                                   {Guild, "good"},
                                                                   {Attention, "bad"},
                                                                   {SubWhite, "muted"},
                                                                   {Recommendation, "warning"},
                                                                   {EquipmentSetActive, "good"},
                                                                   {EquipmentSetNonActive, "muted"},
                                                                   {MonsterType_None, "muted"},
                                                                   {MonsterType_Normal, "text"},
                                                                   {MonsterType_Elite, "warning"},
                                                                   {MonsterType_Boss, "bad"},
                                                                   {Default, "text"},
                                                                   {EnableDonation, "good"},
                                                                   {ChatWorld, "text"},
                                                                   {ChatBeginner, "attributeLight"},
                                                                   {ChatGuild, "good"},
                                                                   {ChatGroup, "warning"},
                                                                   {ChatParty, "attributeWater"},
                                                                   {ChatPrivate, "rarityLr"},
                                                                   {ChatGvg, "rarityHr"},
                                                                   {ChatGvgEx, "rarityUr"},
                                                                   {ChatGvgLive, "accent"},
                                                                   {InfoLv1, "text"},
                                                                   {InfoLv2, "warning"},
                                                                   {InfoLv3, "bad"},
                                                                   {ChatAnnouncement1, "heading"},
                                                                   {ChatAnnouncement2, "warning"},
                                                                   {ChatAnnouncement3, "bad"},
                                                                   {ChatAnnouncementGuild, "good"},
                                                                   {DefaultWhite, "white"},
                                                                   {EnableText, "text"},
                                                                   {DisableText, "muted"}};
  return engine::ThemeColor(themeNames.at(name));
}

std::string TextColorPalette::ToHexString(ColorName name) {
  return engine::Format("#{0:X6}", ToColor(name).ToBytes().ToNumber() >> 8);
}

engine::Color ImageBaseColorPalette::ToColor(ColorName name) {
  using enum ColorName;
  static const std::map<ColorName, std::string_view> themeNames = {{ScrollViewFrame, "edge"},
                                                                   {ScrollHandle, "muted"},
                                                                   {ScrollView, "well"},
                                                                   {DialogSubBase, "row"},
                                                                   {HP_Gauge, "good"},
                                                                   {MP_Gauge, "attributeWater"},
                                                                   {EnemyHP_Gauge, "bad"},
                                                                   {Exp_Gauge, "warning"},
                                                                   {Guild_Gauge, "attributeWind"},
                                                                   {Weapon_Gauge, "accent"},
                                                                   {Unuseable_Frame, "rarityNone"},
                                                                   {RnakPlateColor01, "rarityN"},
                                                                   {RnakPlateColor02, "rarityHn"},
                                                                   {RnakPlateColor03, "rarityR"},
                                                                   {RnakPlateColor04, "rarityHr"},
                                                                   {RnakPlateColor05, "raritySr"},
                                                                   {RnakPlateColor06, "rarityUr"},
                                                                   {DialogBase, "dialog"},
                                                                   {Useable_Frame, "white"}};
  return engine::ThemeColor(themeNames.at(name));
}

engine::Color MedalColor(uint32_t rank) {
  constexpr std::array kMedals{"raritySr", "attributeNone", "attributeEarth"};
  const bool hasMedal = rank >= 1 && rank <= kMedals.size();
  return engine::ThemeColor(hasMedal ? kMedals[rank - 1] : "control");
}

}  // namespace ui
