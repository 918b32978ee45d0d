/*
 * Draws icons and larger pictures as SVG from named glyphs and theme colours, and wraps each in
 * the JSON of a texture bundle. IconBundles goes through the master tables and chooses glyph,
 * colours and backdrop by row; PosterBundles draws landscapes with lettering from the art file
 * "posters"; PictureBundle has just an id and chooses a picture by its prefix. The tables at the
 * top map ids and types to glyphs, with fallbacks for what they don't list. Nothing is kept
 * between calls, and random shapes are seeded with the id, so an id gives the same landscape each
 * time.
 */
#include "world/art/icon_art.h"

#include <nlohmann/json.hpp>
#include <random>

#include "app/asset_names/asset_names.h"
#include "app/asset_names/resource_prefix.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "engine/values/color_text.h"
#include "features/common/rewards/rules/bonus_kinds.h"
#include "master/queries/skill_types.h"
#include "pmaster/all.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_item.pb.h"
#include "world/art/art_catalogue.h"
#include "world/art/icon_svg.h"

namespace world {
namespace {

using app::ResourcePrefix;
using engine::Color;
using engine::SvgColor;

// Both pointers are to string literals, which lets the tables of emblems be constexpr. The glyph
// is a name for engine::GlyphShapes, the colour one for engine::ThemeColor.
struct Emblem {
  const char* glyph;
  const char* color;  // of the theme
};
using GlyphTable = std::initializer_list<std::pair<uint32_t, const char*>>;

using SubCategory = proto::EquipmentGroupSubCategory;
// Keyed by equipment_group_id, for weapons and armour; EquipmentGlyph falls back to the glyph of
// the category for a missing key. The array behind a namespace-scope initializer_list lives as
// long as the list, so GlyphFor can take these tables by value.
const GlyphTable kEquipmentGlyphs = {
    {SubCategory::Sword, "sword"},
    {SubCategory::Axe, "axe"},
    {SubCategory::LargeSword, "great_sword"},
    {SubCategory::Spear, "spear"},
    {SubCategory::Kane, "staff"},
    {SubCategory::Mace, "mace"},
    {SubCategory::Rod, "rod"},
    {SubCategory::Wand, "wand"},
    {SubCategory::Book, "book"},
    {SubCategory::Harp, "harp"},
    {SubCategory::TwinSword, "twin_swords"},
    {SubCategory::Bow, "bow"},
    {SubCategory::HeavyArmor, "armor"},
    {SubCategory::LightArmor, "tunic"},
    {SubCategory::MagicAttackerClothes, "robe"},
    {SubCategory::MagicHealerClothes, "robe"},
    {SubCategory::Clothes, "cape"},
};

using Group = proto::EquipmentGroupCategory;
const GlyphTable kEquipmentGroupGlyphs = {
    {Group::Weapon, "sword"},         {Group::Armor, "armor"},        {Group::Accessory1, "ring"},
    {Group::Accessory2, "amulet"},    {Group::StylishHead, "helmet"}, {Group::StylishBody, "tunic"},
    {Group::StylishWeapon, "dagger"}, {Group::StylishDevice, "wing"},
};

using Item = proto::ItemCategory;
// Keyed by item type; a type that isn't listed shows a bag. Several types share a glyph, so LookOf
// also varies the colour by type and sub-category.
const GlyphTable kItemGlyphs = {
    {Item::RandomBox, "chest"},
    {Item::ChoiceBox, "gift"},
    {Item::NormalBox, "chest"},
    {Item::Fragment, "shard"},
    {Item::EquipmentLevelUpMaterial, "stone"},
    {Item::EquipmentEvolutionMaterial, "crystal"},
    {Item::EquipmentLimitBreakMaterial, "wood"},
    {Item::EquipmentLimitBreakMaterialEvent, "gem"},
    {Item::EquipmentEnhancementMaterial, "orb"},
    {Item::EquipmentEnhancementBoostMaterial, "anvil"},
    {Item::EquipmentEnhancementInheritMaterial, "anvil"},
    {Item::EquipmentAwakeningMaterial, "summon"},
    {Item::EquipmentVariationColorItem, "water"},
    {Item::ElixirEssence, "flask"},
    {Item::ElixirBean, "leaf"},
    {Item::WeaponSkillLevelMaterial, "book"},
    {Item::Potion, "potion"},
    {Item::GuildCoin, "coin"},
    {Item::GachaMedal, "ticket"},
    {Item::MonsterAnima, "fire"},
    {Item::Wanted, "scroll"},
    {Item::RuneMaterialProtect, "shield"},
    {Item::RuneLvDown, "rune"},
    {Item::JobSkillReset, "refresh"},
    {Item::CrystalSkillReset, "refresh"},
    {Item::HollyBeastSummonMaterial, "paw"},
    {Item::Boost, "arrow_up"},
    {Item::BoostGroup, "arrow_up"},
    {Item::AnimaDropRateBoost, "dice"},
    {Item::ItemDropRateBoost, "dice"},
    {Item::PotionEffectBoost, "flask"},
    {Item::ReduceConstructionTime, "hourglass"},
    {Item::GuildWarehouseRushItem, "hourglass"},
    {Item::AvatarChangeTicket, "person"},
    {Item::NameChangeTicket, "edit"},
    {Item::GuildMaterial, "stone"},
    {Item::RorizApItem, "heart"},
    {Item::RorizFurniture, "chair"},
    {Item::RorizItem, "lantern"},
    {Item::RiskDungeonChallenge, "key"},
    {Item::DecreaseRiskValue, "arrow_down"},
    {Item::JobLevelSkip, "skip"},
};

// Items that differ from the emblem of their type, so that no two look the same. The colour is that of the glyph.
constexpr std::pair<uint32_t, Emblem> kItemEmblems[] = {
    {4551, {"star", "accent"}},
    {4552, {"leaf", "good"}},
    {18012, {"medal", "raritySr"}},
    {48001, {"ticket", "good"}},
    {5011, {"flask", "attributeDarkness"}},
    {8011, {"orb", "attributeWater"}},
    // Beans
    {11001, {"leaf", "bad"}},
    {11002, {"leaf", "attributeWater"}},
    {11003, {"leaf", "raritySr"}},
    {11004, {"leaf", "good"}},
    // Animas
    {16001, {"fire", "good"}},
    {16002, {"fire", "muted"}},
    {16003, {"fire", "bad"}},
    {16004, {"fire", "attributeWater"}},
    {16005, {"fire", "attributeEarth"}},
    {16006, {"fire", "attributeLight"}},
    {16007, {"fire", "attributeDarkness"}},
    {16008, {"fire", "attributeEarth"}},
    {16009, {"fire", "attributeDarkness"}},
    {16010, {"fire", "attributeFire"}},
    {16011, {"fire", "rarityLr"}},
    {17001, {"bell", "accent"}},
    {18011, {"helmet", "accent"}},
    // Building materials, as the castle shows them
    {30001, {"wood", "attributeEarth"}},
    {30002, {"stone", "muted"}},
    {30003, {"ingot", "attributeNone"}},
    {30004, {"crystal", "attributeWater"}},
    {39001, {"lantern", "good"}},
};

using Rune = proto::RuneType;
constexpr struct RuneEmblem {
  uint32_t type;
  Emblem emblem;
} kRuneEmblems[] = {
    {Rune::Hp, {"heart", "bad"}},
    {Rune::Attack, {"sword", "attributeFire"}},
    {Rune::Heal, {"heal", "good"}},
    {Rune::Defense, {"shield", "attributeWater"}},
    {Rune::Accuracy, {"target", "attributeThunder"}},
    {Rune::Dodge, {"wing", "attributeWind"}},
    {Rune::Critical, {"burst", "raritySr"}},
    {Rune::Agility, {"boots", "attributeEarth"}},
    {Rune::Fire, {"fire", "attributeFire"}},
    {Rune::Blue, {"water", "attributeWater"}},
    {Rune::Green, {"leaf", "attributeWind"}},
    {Rune::Member, {"person", "attributeLight"}},
};

// Colours that are chosen by an id, so that two things of a kind differ.
constexpr const char* kMaterials[] = {"muted", "raritySr", "attributeWater",   "accent",
                                      "good",  "bad",      "attributeDarkness"};

// Monsters have the shape of their model: the two digits before the last.
const GlyphTable kMonsterGlyphs = {{1, "paw"},   {2, "poison"}, {4, "earth"}, {5, "wing"},   {6, "fire"},
                                   {7, "water"}, {8, "leaf"},   {9, "paw"},   {10, "water"}, {11, "lantern"}};

// The rewards that have no master row.
using common::BonusType;
// IconBundles adds these before any master row, so they win if a row has the same picture id.
// FindBonusData must know each type listed here, since its result is dereferenced at once.
constexpr std::pair<BonusType, Emblem> kBonusEmblems[] = {
    {BonusType::RedOrb, {"orb", "bad"}},
    {BonusType::BlueOrb, {"orb", "attributeWater"}},
    {BonusType::Dodo, {"coin", "raritySr"}},
    {BonusType::Bag, {"bag", "attributeEarth"}},
    {BonusType::BlueSkillPoint, {"star", "attributeWater"}},
    {BonusType::RedSkillPoint, {"star", "bad"}},
    {BonusType::Topaz, {"gem", "raritySr"}},
    {BonusType::Mileage, {"medal", "attributeWind"}},
    {BonusType::Yell, {"heart", "rarityLr"}},
    {BonusType::GuildCoin, {"coin", "attributeDarkness"}},
    {BonusType::ExpItemGradeLow, {"book", "rarityHn"}},
    {BonusType::ExpItemGradeHigh, {"book", "rarityHr"}},
    {BonusType::GuildFacilityWood, {"wood", "attributeEarth"}},
    {BonusType::GuildFacilityStone, {"stone", "muted"}},
    {BonusType::GuildFacilityIron, {"ingot", "attributeNone"}},
    {BonusType::GuildFacilityCrystal, {"crystal", "attributeWater"}},
    {BonusType::RorizCoin, {"coin", "attributeWind"}},
    {BonusType::VipPoint, {"crown", "raritySr"}},
    {BonusType::SeasonPoint, {"ticket", "rarityUr"}},
    {BonusType::InteriorCoin, {"chair", "attributeLight"}},
    {BonusType::HatenaEquipment, {"help", "attributeNone"}},
    {BonusType::HatenaRune, {"rune", "attributeNone"}},
    {BonusType::HatenaOil, {"flask", "attributeNone"}},
    {BonusType::HatenaBean, {"leaf", "attributeNone"}},
    {BonusType::HatenaMithril, {"ingot", "attributeNone"}},
    {BonusType::HatenaMeteorite, {"hammer", "attributeNone"}},
    {BonusType::MissionDailyPoint, {"flag", "attributeWind"}},
};

// Titles show what earns them, in the colour of their category.
using Condition = proto::ConditionTypeID;
const GlyphTable kTitleGlyphs = {
    {Condition::StageClear, "lantern"}, {Condition::EquipmentLevelUp, "anvil"},
    {Condition::GachaCount, "friends"}, {Condition::EquipmentEnhancement, "hammer"},
    {Condition::JobLevelUp, "helmet"},  {Condition::DailyMission, "calendar"},
    {Condition::PowerRanking, "crown"},
};
// Indexed by title_category_id. Categories beyond the last entry share it: with six colours,
// category 9 is cut to 5, which is rarityLr.
constexpr const char* kTitleColors[] = {"rarityN", "rarityHn", "rarityR", "rarityHr", "raritySr", "rarityLr"};

// Blows are told apart by what else they do, magic by its element, and healing by how many it reaches.
Emblem EmblemOfSkill(const pmaster::SkillModule& effect) {
  constexpr uint32_t kPhysicalAttack = 1;
  // The order of the tests is the order of importance: an effect that heals and also strikes is
  // shown as healing, since the attack is tested later.
  if (effect.recovery_type() != 0) {
    const bool reachesAll = static_cast<master::EffectRange>(effect.effect_range()) == master::EffectRange::All;
    return {reachesAll ? "light" : "heal", "attributeWind"};
  }
  if (effect.atk_type() == kPhysicalAttack) {
    if (effect.absorption_target() != 0) return {"heart", "bad"};
    if (effect.break_damage_skill_rate() > 0) return {"hammer", "attributeEarth"};
    // Poison has to be tested before the general case, which matches any ailment.
    if (effect.grant_status_ailment_group_id() == proto::StatusAilment::Poison) return {"burst", "attributeWind"};
    if (effect.grant_status_ailment_group_id() != 0) return {"burst", "attributeEarth"};
    return {effect.atk_times() > 1 ? "twin_swords" : "slash", "attributeEarth"};
  }
  // A type that is neither 0 nor the physical one counts as magic. Elements other than fire and
  // water share the star.
  if (effect.atk_type() != 0) {
    if (effect.atk_attr_id() == proto::Attribute::Fire) return {"fire", "attributeFire"};
    if (effect.atk_attr_id() == proto::Attribute::Water) return {"ice", "attributeWater"};
    return {"star", "attributeDarkness"};
  }
  const bool isHostile = static_cast<master::EffectTarget>(effect.effect_target()) == master::EffectTarget::Enemy;
  return isHostile ? Emblem{"arrow_down", "attributeDarkness"} : Emblem{"arrow_up", "raritySr"};
}

// Returns the first effect of the group's first skill, or null.
const pmaster::SkillModule* MainEffect(const pmaster::All& tables, const pmaster::ActiveSkillGroup& group) {
  // Both searches go through a table from the front, so "first" means the order of rows and not
  // the smallest id. A skill without effects gives null, as does a group without skills. The
  // result points into `tables`, which must outlive it.
  const auto skill = std::ranges::find(tables.active_skill(), group.id(), &pmaster::ActiveSkill::active_skill_group_id);
  if (skill == tables.active_skill().end()) return nullptr;
  const auto effect = std::ranges::find(tables.skill_module(), skill->id(), &pmaster::SkillModule::active_skill_id);
  return effect == tables.skill_module().end() ? nullptr : &*effect;
}

// ColorOfNumber takes the entry at the remainder of a number by seven, so 9 gives entry 2,
// attributeFire. Numbers that are a multiple of seven apart look alike, and a new entry shifts the
// colours of existing ids.
constexpr const char* kAnyColors[] = {"attributeWater", "attributeWind", "attributeFire", "attributeDarkness",
                                      "attributeEarth", "rarityLr",      "raritySr"};
// Indexed by target_param minus 1. After the twelve glyphs the row starts again, so 13 shows the
// same as 1.
constexpr const char* kPassiveGlyphs[] = {"summon", "heart", "orb",    "sword", "wand",  "heal",
                                          "shield", "robe",  "target", "wing",  "burst", "boots"};

using DungeonKind = proto::ContentsType;
const GlyphTable kDungeonGlyphs = {
    {DungeonKind::WeekMonster, "calendar"},
    {DungeonKind::BattleField, "flag"},
    {DungeonKind::Treasure, "chest"},
    {DungeonKind::Tower, "tower"},
    {DungeonKind::Hero, "helmet"},
    {DungeonKind::King, "bell"},
    {DungeonKind::GuildDungeon, "banner"},
    {DungeonKind::HolyBeast, "paw"},
    {DungeonKind::Gods, "thunder"},
    {DungeonKind::Arena, "trophy"},
    {DungeonKind::TriggerQuest, "scroll"},
    {DungeonKind::GvE, "castle"},
    {DungeonKind::TowerEx, "obelisk"},
    {DungeonKind::RiskDungeon, "skull"},
    {DungeonKind::ComeBack, "gift"},
    {DungeonKind::TowerExTimeAttack, "hourglass"},
    {DungeonKind::RiskDungeonSoloEvent, "lantern"},
    {DungeonKind::RiskDungeonRankingEvent, "medal"},
};

// By the `resource_id` of their rows.
const GlyphTable kWarFieldGlyphs = {{890149001, "water"}, {890149002, "fire"}, {890149003, "leaf"},
                                    {890149004, "paw"},   {890149005, "gate"}, {890149006, "target"}};

// An Icon is drawn by IconSvg, a Portrait is 512 by 512, Banner and Dungeon are 640 by 240, and
// Scenery is 1280 by 720. Dungeon differs from Banner in that the id decides the glyph and where
// it stands.
enum class PictureShape { Icon, Portrait, Banner, Dungeon, Scenery };

// The shapes of pictures by the prefix of their ids. The first row that matches counts.
constexpr struct PictureKind {
  ResourcePrefix prefix;
  PictureShape shape;
  // An empty string gives a landscape without a glyph. It mustn't be null, since LandscapeSvg
  // reads its first character. For a Dungeon it is the last fallback.
  const char* glyph;
} kPictureKinds[] = {
    {ResourcePrefix::IconSkill, PictureShape::Icon, "slash"},
    {ResourcePrefix::IconItem, PictureShape::Icon, "bag"},
    {ResourcePrefix::IconMonster, PictureShape::Icon, "monster"},
    {ResourcePrefix::IconPassiveSkill, PictureShape::Icon, "summon"},
    {ResourcePrefix::IconEquipment, PictureShape::Icon, "person"},
    {ResourcePrefix::IconCharacter, PictureShape::Icon, "person"},
    {ResourcePrefix::IconTitleFrame, PictureShape::Icon, "medal"},
    {ResourcePrefix::IconJewelLarge, PictureShape::Icon, "gem"},
    {ResourcePrefix::IconBoost, PictureShape::Icon, "arrow_up"},
    {ResourcePrefix::IconRuneEvent, PictureShape::Icon, "rune"},
    {ResourcePrefix::IconFirst, PictureShape::Icon, "star"},
    {ResourcePrefix::GvGIconBuilding, PictureShape::Icon, "tower"},
    {ResourcePrefix::BannerShopSmall, PictureShape::Icon, "chest"},
    {ResourcePrefix::BannerShopAll, PictureShape::Banner, "chest"},
    {ResourcePrefix::BannerTowerEx, PictureShape::Banner, "tower"},
    {ResourcePrefix::BannerEventExchange, PictureShape::Scenery, ""},
    {ResourcePrefix::BannerEventContents, PictureShape::Scenery, ""},
    {ResourcePrefix::BannerEventPortal, PictureShape::Scenery, "lantern"},
    {ResourcePrefix::BannerEventAll, PictureShape::Banner, "flag"},
    {ResourcePrefix::BannerDungeon, PictureShape::Dungeon, "gate"},
    {ResourcePrefix::BannerDungeonDetailThumbnail, PictureShape::Dungeon, "gate"},
    {ResourcePrefix::BannerAnima, PictureShape::Banner, "fire"},
    {ResourcePrefix::BannerBossThumbnail, PictureShape::Banner, "monster"},
    {ResourcePrefix::BannerBossDetailThumbnail, PictureShape::Banner, "monster"},
    {ResourcePrefix::BannerStoryDetail, PictureShape::Banner, "book"},
    {ResourcePrefix::BannerNPCPanel, PictureShape::Portrait, "person"},
    {ResourcePrefix::BannerMissionCharaPanel, PictureShape::Portrait, "person"},
    {ResourcePrefix::BannerLoginBonus, PictureShape::Banner, "calendar"},
    {ResourcePrefix::BannerTutorial, PictureShape::Banner, "scroll"},
    {ResourcePrefix::BannerSeasonPassPanel, PictureShape::Banner, "ticket"},
    {ResourcePrefix::BannerVip, PictureShape::Banner, "crown"},
    {ResourcePrefix::BannerGachaList, PictureShape::Banner, "summon"},
    {ResourcePrefix::BannerGachaTitle, PictureShape::Scenery, "summon"},
    {ResourcePrefix::BannerTitleBackground, PictureShape::Scenery, "castle"},
    {ResourcePrefix::BannerOtherAll, PictureShape::Banner, "lantern"},
    {ResourcePrefix::Adventure2DTexture, PictureShape::Portrait, "person"},
    {ResourcePrefix::AdventureBG, PictureShape::Scenery, "castle"},
};

// Searches from the front, so the first of two equal keys would win. `otherwise` is returned as it
// is and may be null, which HasNoTitle uses to ask whether a key is listed.
const char* GlyphFor(uint32_t key, GlyphTable table, const char* otherwise) {
  const auto* const found = std::ranges::find(table, key, &std::pair<uint32_t, const char*>::first);
  return found == table.end() ? otherwise : found->second;
}

const char* EquipmentGlyph(const pmaster::Equipment& row) {
  const char* const ofGroup = GlyphFor(row.equipment_category(), kEquipmentGroupGlyphs, "person");
  // This relies on accessories and stylish pieces having greater numbers than Armor. Their groups
  // aren't looked up, so a piece of category StylishWeapon shows the dagger whatever its group is.
  return row.equipment_category() <= Group::Armor ? GlyphFor(row.equipment_group_id(), kEquipmentGlyphs, ofGroup)
                                                  : ofGroup;
}

Color ColorOfNumber(uint32_t number) { return engine::ThemeColor(kAnyColors[number % std::size(kAnyColors)]); }

Color ColorOfRarity(uint32_t rarity) {
  // Rarities above Lr are cut to it. The theme's names are "rarity" followed by the name of the
  // enum value, so Lr gives "rarityLr".
  const auto known = static_cast<proto::Rarity::Enum>(std::min<uint32_t>(rarity, proto::Rarity::Lr));
  return engine::ThemeColor("rarity" + proto::Rarity::Enum_Name(known));
}

Color MaterialOfNumber(uint32_t number) { return engine::ThemeColor(kMaterials[number % std::size(kMaterials)]); }

// The colour depends on the row and not on the rarity, which is that of an owned piece and is shown by the views.
IconLook LookOf(const pmaster::Equipment& row) {
  const Backdrop backdrop = row.equipment_category() == Group::Weapon  ? Backdrop::Rays
                            : row.equipment_category() == Group::Armor ? Backdrop::Crest
                                                                       : Backdrop::Sparkles;
  // The ground is the row's own bg_rgb, or a colour chosen by id if that can't be parsed. The
  // material follows from the id too, so ids that are a multiple of seven apart share it: 1 and 8
  // both get raritySr.
  return {EquipmentGlyph(row), engine::ParseColor(row.bg_rgb()).value_or(ColorOfNumber(row.id())), backdrop,
          MaterialOfNumber(row.id())};
}

IconLook LookOf(const pmaster::Item& row) {
  const Color rarity = Darker(ColorOfRarity(row.rarity()), 0.2f);
  const auto* const own = std::ranges::find(kItemEmblems, row.id(), &std::pair<uint32_t, Emblem>::first);
  if (own != std::end(kItemEmblems))
    return {own->second.glyph, rarity, Backdrop::Disc, engine::ThemeColor(own->second.color)};
  // Adding the sub-category gives neighbours within a type different colours: type 5 with
  // sub-categories 1 and 2 gives entries 6 and 0, attributeDarkness and muted.
  return {GlyphFor(row.type(), kItemGlyphs, "bag"), rarity, Backdrop::Disc,
          MaterialOfNumber(row.type() + row.sub_category())};
}

IconLook LookOf(const pmaster::Rune& row) {
  const auto* const found = std::ranges::find(kRuneEmblems, row.type(), &RuneEmblem::type);
  if (found == std::end(kRuneEmblems)) return {"summon", ColorOfNumber(row.type()), Backdrop::Stone};
  return {found->emblem.glyph, engine::ThemeColor(found->emblem.color), Backdrop::Stone};
}

// Glyphs are drawn on a square of 64 units, so size 96 gives the scale 1.5. The divisor is a
// double, because integers would cut this to 1. `corner` is the upper left one.
std::string PlacedGlyph(const char* glyph, const Color& color, glm::ivec2 corner, int size) {
  return engine::Format("<g transform='translate({0} {1}) scale({2})'>{3}</g>", corner.x, corner.y, size / 64.0,
                        engine::GlyphShapes(glyph, color));
}

// `content` may use the gradient between the two colours as the fill url(#sky).
std::string SvgDocument(glm::ivec2 size, const Color& top, const Color& bottom, const std::string& content) {
  // The gradient is measured on the picture and not on the shape that is filled, so a shape has
  // the shade of the height at which it stands. Callers draw the background themselves: without a
  // shape that is filled with it, the two colours don't appear.
  return engine::Format(
      "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 {0} {1}'><defs>"
      "<linearGradient id='sky' gradientUnits='userSpaceOnUse' x1='0' y1='0' x2='0' y2='{1}'>"
      "<stop offset='0' stop-color='{2}'/><stop offset='1' stop-color='{3}'/></linearGradient></defs>{4}</svg>",
      size.x, size.y, SvgColor(top), SvgColor(bottom), content);
}

// Draws a line of hills. `percent` is their height from the top.
std::string Ridge(glm::ivec2 size, int percent, const Color& color, std::mt19937& random) {
  constexpr int kPeaks = 9;
  std::string path = engine::Format("M0 {0}", size.y);
  // Ten points, the first at x 0 and the last at the full width. The random part moves each by -7
  // to 7 percent of the height, so 62 gives places from 55 to 69.
  for (int peak = 0; peak <= kPeaks; ++peak)
    path += engine::Format("L{0} {1}", size.x * peak / kPeaks, size.y * (percent + int(random() % 15) - 7) / 100);
  return engine::Format("<path d='{0}V{1}z' fill='{2}'/>", path, size.y, SvgColor(color));
}

// Draws a landscape with a glyph, which may be empty. In banners the left half stays free for a title. `fromLeft` is
// the glyph's place in percent.
std::string LandscapeSvg(uint32_t id, glm::ivec2 size, const char* glyph, const std::string& lettering = {},
                         int fromLeft = 75) {
  const Color color = ColorOfNumber(id);
  // The id is the seed, so the landscape is the same each time it is drawn. Stars and ridges draw
  // from one sequence, and a change in their number or order gives the later shapes new forms.
  std::mt19937 random(id);
  const glm::ivec2 middle{size.x * fromLeft / 100, size.y * 45 / 100};
  const int radius = size.y * 36 / 100;
  std::string content = engine::Format("<rect width='{0}' height='{1}' fill='url(#sky)'/>", size.x, size.y);
  for (int star = 0; star < 24; ++star) {
    const auto x = random() % uint32_t(size.x), y = random() % uint32_t(size.y / 2);
    content += engine::Format("<circle cx='{0}' cy='{1}' r='1.3' fill='#fff' opacity='.6'/>", x, y);
  }
  content += engine::Format("<circle cx='{0}' cy='{1}' r='{2}' fill='{3}' opacity='.3'/>", middle.x, middle.y, radius,
                            SvgColor(color));
  // The picture is painted from back to front, with ridges that get lower and darker. The glyph
  // comes after the first two so that they don't cover it.
  content += Ridge(size, 62, Darker(color, 0.6f), random);
  content += Ridge(size, 75, Darker(color, 0.75f), random);
  // The glyph's square is one and a half times the radius wide and is centred on the disc: with
  // radius 86 it is 129 wide and starts 64 to the left of the middle and 64 above it.
  if (*glyph) content += PlacedGlyph(glyph, Lighter(color, 0.7f), middle - radius * 3 / 4, radius * 3 / 2);
  content += Ridge(size, 90, Darker(color, 0.88f), random);
  // The sky is dark at the top and nearly the plain colour at the bottom. The lettering comes
  // last, so no ridge covers it.
  return SvgDocument(size, Darker(color, 0.85f), Darker(color, 0.1f), content + lettering);
}

// The glyph isn't far from the middle, since a screen of 4:3 cuts off the sides.
std::string ScenerySvg(uint32_t id, const char* glyph) { return LandscapeSvg(id, {1280, 720}, glyph, {}, 62); }

// Writes a title, and under it a text that is wrapped to the left half.
std::string Lettering(const std::string& title, const std::string& text, int left, int top, int fontSize) {
  constexpr size_t kLettersPerLine = 33;
  // Sizes follow from `fontSize`: with 32 the title has 56, the text starts 64 below the title's
  // baseline, and its lines are 42 apart.
  std::string svg =
      engine::Format("<text x='{0}' y='{1}' font-size='{2}' font-family='title' fill='#ffedcc'>{3}</text>", left, top,
                     fontSize * 7 / 4, title);
  int y = top + fontSize * 2;
  for (size_t start = 0; start < text.size(); y += fontSize * 4 / 3) {
    // A line ends at the last space that is at most 33 characters after its start, so that words
    // stay whole. A rest that is short enough is taken as it is.
    const size_t end = start + kLettersPerLine >= text.size() ? text.size() : text.rfind(' ', start + kLettersPerLine);
    svg += engine::Format("<text x='{0}' y='{1}' font-size='{2}' fill='#edf0ff'>{3}</text>", left, y, fontSize,
                          text.substr(start, end - start));
    start = end + 1;
  }
  return svg;
}

// Returns the glyph of a dungeon's type, which its picture's id has after the prefix. In pictures for all areas of a
// type, 00 comes first.
const char* DungeonGlyph(uint32_t id, const char* otherwise) {
  // An id that ends in 05001 has 05 in the first place and gives type 5. One that ends in 00120
  // has 00 there, so the 12 behind it counts.
  const uint32_t first = id / 1000 % 100, second = id / 10 % 100;
  return GlyphFor(first != 0 ? first : second, kDungeonGlyphs, otherwise);
}

// Returns whether screens show the picture of a mode or a war's field alone, and cut off its sides.
bool HasNoTitle(uint32_t id) { return id / 1000 % 100 == 0 || GlyphFor(id, kWarFieldGlyphs, nullptr); }

std::string PictureSvg(uint32_t id, const PictureKind& kind) {
  const Color color = ColorOfNumber(id);
  switch (kind.shape) {
    case PictureShape::Icon:
      return IconSvg({kind.glyph, color});
    case PictureShape::Portrait:
      // The glyph is as large as the picture but stands 48 lower, so its lowest part falls
      // outside. Nothing is filled with the gradient, so the ground stays transparent.
      return SvgDocument({512, 512}, color, color, PlacedGlyph(kind.glyph, Lighter(color, 0.3f), {0, 48}, 512));
    case PictureShape::Banner:
      return LandscapeSvg(id, {640, 240}, kind.glyph);
    case PictureShape::Dungeon:
      // The glyph of a war's field goes before that of the type, and the kind's own comes last.
      // Without a title beside it the glyph moves to the middle, where it stays visible when the
      // sides are cut off.
      return LandscapeSvg(id, {640, 240}, GlyphFor(id, kWarFieldGlyphs, DungeonGlyph(id, kind.glyph)), {},
                          HasNoTitle(id) ? 50 : 75);
    case PictureShape::Scenery:
      return ScenerySvg(id, kind.glyph);
  }
  return {};
}

std::string BundleOfSvg(uint32_t id, const std::string& svg) {
  // For id 5 the text is {"5.texture":{"svg":"..."}}, with the SVG escaped as a JSON string by
  // dump().
  return nlohmann::json{{std::to_string(id) + ".texture", {{"svg", svg}}}}.dump();
}

}  // namespace

// The order of the loops is the order of precedence, because `add` keeps the first picture of an
// id. Rewards without a row come first and monsters last.
std::map<uint32_t, std::string> IconBundles(const pmaster::All& tables) {
  std::map<uint32_t, std::string> bundles;
  // If several rows share a picture, it is that of the first.
  const auto add = [&bundles](uint32_t id, const IconLook& look) {
    // Ids of other kinds are passed over silently, so rows may name pictures that aren't drawn
    // here.
    const bool isIcon =
        app::IsResourceType(id, ResourcePrefix::IconFirst) || app::IsResourceType(id, ResourcePrefix::BannerAnima);
    if (isIcon && !bundles.contains(id)) bundles[id] = BundleOfSvg(id, IconSvg(look));
  };
  // Puts the last five digits of an id behind the prefix, so 16001 stays whole and 1302712 keeps
  // 02712.
  const auto animaIdOf = [](uint32_t id) { return uint32_t(ResourcePrefix::BannerAnima) * 100000 + id % 100000; };
  for (const auto& [type, emblem] : kBonusEmblems) {
    const Color color = engine::ThemeColor(emblem.color);
    add(common::FindBonusData(type)->resourceId, {emblem.glyph, Darker(color, 0.3f), Backdrop::Disc, color});
  }
  for (const auto& row : tables.equipment()) {
    for (const uint32_t id : {row.icon_m(), row.icon_l(), row.icon_ll(), row.icon_xl()}) add(id, LookOf(row));
  }
  for (const auto& row : tables.item()) {
    add(row.resource_id(), LookOf(row));
    // Animas have a second picture whose id follows from the item's id. Monsters get one of that
    // kind below, and the item's wins if both ids are equal.
    if (row.type() == Item::MonsterAnima) add(animaIdOf(row.id()), LookOf(row));
  }
  for (const auto& row : tables.rune()) add(row.icon_resource_id(), LookOf(row));
  for (const auto& row : tables.active_skill_group()) {
    // Groups with these state numbers get a plain sword whatever their effect does, as do groups
    // without an effect.
    const bool isPlainAttack = row.state_num() >= 13 && row.state_num() <= 17;
    const auto* const effect = MainEffect(tables, row);
    const Emblem emblem = effect && !isPlainAttack ? EmblemOfSkill(*effect) : Emblem{"sword", "rarityN"};
    add(row.resource_id(), {emblem.glyph, engine::ThemeColor(emblem.color), Backdrop::Streaks});
  }
  for (const auto& row : tables.passive_skill()) {
    // Skipping 0 also keeps the subtraction below from wrapping around.
    if (row.target_param() == 0) continue;  // the skill has the picture of another, which raises a stat
    add(row.resource_id(), {kPassiveGlyphs[(row.target_param() - 1) % std::size(kPassiveGlyphs)],
                            ColorOfNumber(row.target_param()), Backdrop::Rings});
  }
  for (const auto& row : tables.title()) {
    const size_t category = std::min<size_t>(row.title_category_id(), std::size(kTitleColors) - 1);
    add(row.resource_id(), {GlyphFor(row.condition_category_id(), kTitleGlyphs, "medal"),
                            Darker(engine::ThemeColor(kTitleColors[category]), 0.2f), Backdrop::Crest});
  }
  for (const auto& row : tables.monster()) {
    const auto id = static_cast<uint32_t>(app::ToMonsterIconId(static_cast<int>(row.model_id())));
    // Model 1302040 has 04 before its last digit and shows the glyph "earth"; digits that aren't
    // listed show the general "monster".
    const IconLook look{GlyphFor(row.model_id() / 10 % 100, kMonsterGlyphs, "monster"), ColorOfNumber(row.model_id())};
    add(id, look);
    add(animaIdOf(row.model_id()), look);
  }
  return bundles;
}

std::map<uint32_t, std::string> PosterBundles(const std::filesystem::path& artFolder) {
  std::map<uint32_t, std::string> bundles;
  ArtCatalogue art(artFolder);
  for (const auto& [number, poster] : art.File("posters").items()) {
    const auto id = static_cast<uint32_t>(std::stoul(number));
    // A poster is a list of glyph, title and text. All three must be there even where the
    // lettering isn't drawn, since at() throws for a missing entry.
    const std::string glyph = poster.at(0), title = poster.at(1), text = poster.at(2);
    const bool isPage = app::IsResourceType(id, ResourcePrefix::BannerTutorial) ||
                        app::IsResourceType(id, ResourcePrefix::BannerOfferWall);
    const bool isScenery = app::IsResourceType(id, ResourcePrefix::BannerEventPortal);
    // Pictures for the portal show a landscape without lettering, pages are 1160 by 640, and the
    // rest are banners of 640 by 240 with smaller letters.
    const std::string svg = isScenery ? ScenerySvg(id, glyph.c_str())
                            : isPage ? LandscapeSvg(id, {1160, 640}, glyph.c_str(), Lettering(title, text, 64, 140, 36))
                                     : LandscapeSvg(id, {640, 240}, glyph.c_str(), Lettering(title, text, 28, 96, 32));
    bundles[id] = BundleOfSvg(id, svg);
  }
  return bundles;
}

// Draws a picture from its id alone, so it shows the kind of thing and not the thing itself. An id
// that no row of kPictureKinds covers gives nullopt.
std::optional<std::string> PictureBundle(uint32_t id) {
  for (const PictureKind& kind : kPictureKinds) {
    if (app::IsResourceType(id, kind.prefix)) return BundleOfSvg(id, PictureSvg(id, kind));
  }
  return std::nullopt;
}

}  // namespace world
