// Colours that code selects by their meaning. The theme (data/resources/Theme.json) defines them.

#pragma once

#include <string>

#include "engine/values/color.h"

namespace ui {

struct TextColorPalette {
  enum class ColorName {
    FightingPower,
    PlusValue,
    MinusValue,
    Active,
    NonActive,
    Guild,
    Attention,
    SubWhite,
    Recommendation,
    EquipmentSetActive,
    EquipmentSetNonActive,
    MonsterType_None,
    MonsterType_Normal,
    MonsterType_Elite,
    MonsterType_Boss,
    Default,
    EnableDonation,
    ChatWorld,
    ChatBeginner,
    ChatGuild,
    ChatGroup,
    ChatParty,
    ChatPrivate,
    ChatGvg,
    ChatGvgEx,
    ChatGvgLive,
    InfoLv1,
    InfoLv2,
    InfoLv3,
    ChatAnnouncement1,
    ChatAnnouncement2,
    ChatAnnouncement3,
    ChatAnnouncementGuild,
    DefaultWhite,
    EnableText,
    DisableText,
  };

  static engine::Color ToColor(ColorName name);
  static std::string ToHexString(ColorName name);  // "#FF8000", for a <color> tag
};

struct ImageBaseColorPalette {
  enum class ColorName {
    ScrollViewFrame,
    ScrollHandle,
    ScrollView,
    DialogSubBase,
    HP_Gauge,
    MP_Gauge,
    EnemyHP_Gauge,
    Exp_Gauge,
    Guild_Gauge,
    Weapon_Gauge,
    Unuseable_Frame,
    RnakPlateColor01,
    RnakPlateColor02,
    RnakPlateColor03,
    RnakPlateColor04,
    RnakPlateColor05,
    RnakPlateColor06,
    DialogBase,
    Useable_Frame,
  };

  static engine::Color ToColor(ColorName name);
};

// For a place in a ranking: gold, silver, bronze, and one colour for the others.
engine::Color MedalColor(uint32_t rank);

}  // namespace ui
