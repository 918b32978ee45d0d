#include "scene/links/link_arguments.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "engine/text/parse_number.h"
#include "master/look_up.h"
#include "pmaster/contents.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/user_data.pb.h"
#include "scene/args/character_args.h"
#include "scene/args/dungeon_args.h"
#include "scene/args/economy_args.h"
#include "scene/args/field_args.h"
#include "scene/args/social_args.h"
#include "schema/enumeration.h"

namespace scene {
namespace {

using client::ContentType;

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

// Reads an enumerator by its name or number.
template <class Enum>
std::optional<Enum> ReadMember(std::string_view text, bool matchesCase = false) {
  const auto isName = [&](std::string_view name) {
    return matchesCase ? text == name : EqualsIgnoringCase(text, name);
  };
  if constexpr (google::protobuf::is_proto_enum<Enum>::value) {
    const auto& all = *google::protobuf::GetEnumDescriptor<Enum>();
    for (int i = 0; i < all.value_count(); ++i) {
      const auto& member = *all.value(i);
      if (isName(member.name()) || text == std::to_string(member.number()))
        return schema::Member<Enum>(member.number());
    }
  } else {
    for (int number = 0; number < 256; ++number) {
      const std::string name = engine::EnumName(static_cast<Enum>(number));
      const auto digits = std::to_string(number);
      if (name != digits && (isName(name) || text == digits)) return static_cast<Enum>(number);
    }
  }
  return std::nullopt;
}

// Reads a parameter into a field. Returns false if it is missing or invalid.
template <class T>
bool Read(const Link& link, std::string_view key, T& value, bool matchesCase = false) {
  const std::string* const text = link.Find(key);
  if (!text) return false;
  std::optional<T> read;
  if constexpr (std::is_enum_v<T>) {
    read = ReadMember<T>(*text, matchesCase);
  } else {
    read = engine::ParseNumber<uint32_t>(*text);
  }
  if (read) {
    value = *read;
  } else {
    engine::LogError(engine::Format("Failed to {0} Parse {1} {2}", engine::TypeName<T>(), key, *text));
  }
  return read.has_value();
}

SceneArgPtr GachaTop(const Link& link) {
  const auto arg = std::make_shared<GachaTopArg>();
  Read(link, "gacha", arg->gachaId);
  return arg;
}

SceneArgPtr Field(const Link& link) {
  const auto arg = std::make_shared<FieldNormalArgs>();
  Read(link, "ui_mode", arg->uiMode);
  Read(link, "view_mode", arg->viewMode);
  Read(link, "survey", arg->surveyId);
  return arg;
}

SceneArgPtr Story(const Link& link) {
  const auto arg = std::make_shared<DungeonStorySceneParameter>();
  const bool hasStage = Read(link, "stage_id", arg->selectId);
  return Read(link, "guide", arg->guide) || hasStage ? arg : nullptr;
}

SceneArgPtr TowerExtra(const Link& link) {
  uint32_t content = 0;
  return Read(link, "content_id", content) ? std::make_shared<DungeonSceneParameter>(content) : nullptr;
}

SceneArgPtr Friend(const Link& link) {
  const auto arg = std::make_shared<FriendArgs>();
  return Read(link, "category", arg->restoreData.category) ? arg : nullptr;
}

SceneArgPtr RorizOther(const Link& link) {
  const auto arg = std::make_shared<RorizOtherArgs>();
  return Read(link, "guide", arg->guide) ? arg : nullptr;
}

SceneArgPtr Job(const Link& link) {
  const auto arg = std::make_shared<CharacterJobArgs>();
  return Read(link, "guide", arg->guide) ? arg : nullptr;
}

SceneArgPtr GuildMembers(const Link&) {
  const auto arg = std::make_shared<GuildMembersArgs>();
  const auto guild = app::StoredContext::Instance().Get<proto::GuildInfo>();
  arg->guildId = guild ? guild->guild_id() : 0;
  return arg;
}

SceneArgPtr GuildShop(const Link& link) {
  const auto arg = std::make_shared<GuildShopArgs>();
  Read(link, "shop", arg->shopId);
  Read(link, "shop_item", arg->shopItemId);
  return arg;
}

SceneArgPtr Shop(const Link& link) {
  const auto arg = std::make_shared<ShopSceneParameter>();
  Read(link, "shop", arg->viewShopId);
  Read(link, "shop_item", arg->viewShopItemId);
  return arg;
}

SceneArgPtr DungeonMenu(const Link& link) {
  const auto arg = std::make_shared<DungeonTopHistoryBackArg>();
  Read(link, "contents", arg->viewContentId);
  return arg;
}

SceneArgPtr Blacksmith(const Link& link) {
  const auto arg = std::make_shared<BlacksmithSceneParameter>();
  // Only the menu's name is case-sensitive.
  Read(link, "menu", arg->subTitle, true);
  return arg;
}

SceneArgPtr Event(const Link& link) {
  const auto arg = std::make_shared<EventSceneArgs>();
  Read(link, "event", arg->focusEventMasterId);
  arg->focusEvent = arg->focusEventMasterId != 0;
  return arg;
}

const std::map<std::string_view, SceneArgPtr (*)(const Link&)> kArguments = {
    {"blacksmith", Blacksmith},
    {"character_job", Job},
    {"dungeon_story", Story},
    {"dungeon_top", DungeonMenu},
    {"dungeon_tower_extra", TowerExtra},
    {"event", Event},
    {"field_normal", Field},
    {"friend", Friend},
    {"gacha_top", GachaTop},
    {"guild_members", GuildMembers},
    {"guild_shop", GuildShop},
    {"roriz_other", RorizOther},
    {"shop", Shop},
};

const std::map<std::string_view, ContentType::Enum> kLocks = {
    {"anima", ContentType::Anima},
    {"arena_top", ContentType::Arena},
    {"character_elixir", ContentType::TechnicalTraining},
    {"character_job", ContentType::Class},
    {"dispatch_corps", ContentType::Detachment},
    {"dungeon_abyss", ContentType::LoopQuest},
    {"dungeon_battlefield", ContentType::GuardQuest},
    {"dungeon_gods", ContentType::AngelBattleQuest},
    {"dungeon_hero", ContentType::AnnihilationQuest},
    {"dungeon_risk_dungeon", ContentType::RiskDungeon},
    {"dungeon_tower", ContentType::TowerQuest},
    {"dungeon_tower_extra", ContentType::TowerExtraQuest},
    {"dungeon_treasure", ContentType::MoneyQuest},
    {"dungeon_trigger_quest", ContentType::RequestsQuest},
    {"dungeon_weekmonster", ContentType::WeeklyQuest},
    {"guild_joined_top", ContentType::Guild},
    {"guild_management_office", ContentType::Guild},
};

ContentType::Enum LockOf(BlacksmithSceneParameter::SubTitleType menu) {
  using Menu = BlacksmithSceneParameter::SubTitleType;
  switch (menu) {
    case Menu::RankUp:
      return ContentType::RankUp;
    case Menu::Enhancement:
      return ContentType::Proficiency;
    case Menu::LimitBreak:
      return ContentType::LimitExceeded;
    case Menu::OptionChange:
      return ContentType::ChangeLatentAbility;
    case Menu::SkillLvUp:
      return ContentType::SkillUp;
    case Menu::UnitSynthetic:
    case Menu::EquipmentSynthetic:
      return ContentType::Synthetic;
    case Menu::RuneAttach:
    case Menu::RuneRarityUp:
      return ContentType::Rune;
    default:
      return ContentType::Default;
  }
}

ContentType::Enum LockOfDungeonTop(uint32_t contentId) {
  using Kind = proto::ContentsType;
  const auto content = master::Find<pmaster::Contents>(contentId);
  if (!content) return ContentType::Default;
  switch (content->type()) {
    case Kind::WeekMonster:
    case Kind::BattleField:
    case Kind::Treasure:
      return ContentType::DailyQuest;
    case Kind::Tower:
    case Kind::Hero:
    case Kind::King:
    case Kind::Gods:
    case Kind::Gods2:
    case Kind::TowerEx:
    case Kind::TowerExAnother:
    case Kind::TowerExTimeAttack:
      return ContentType::ExtrasQuest;
    default:
      return ContentType::Default;
  }
}

}  // namespace

SceneArgPtr CreateArgs(const Link& link) {
  const auto make = kArguments.find(link.name);
  const bool isNeeded = link.parameters || link.name == "guild_members";
  return make != kArguments.end() && isNeeded ? make->second(link) : nullptr;
}

ContentType::Enum GetLockContentType(std::string_view scene, const SceneArgPtr& arg) {
  if (const auto field = std::dynamic_pointer_cast<FieldNormalArgs>(arg))
    return field->uiMode == FieldNormalArgs::Mode::Roriz ? ContentType::Hideout : ContentType::Default;
  if (const auto smith = std::dynamic_pointer_cast<BlacksmithSceneParameter>(arg)) return LockOf(smith->subTitle);
  if (const auto top = std::dynamic_pointer_cast<DungeonTopHistoryBackArg>(arg))
    return LockOfDungeonTop(top->viewContentId);
  const auto lock = kLocks.find(scene);
  return lock == kLocks.end() ? ContentType::Default : lock->second;
}

}  // namespace scene
