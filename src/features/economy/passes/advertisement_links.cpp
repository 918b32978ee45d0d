#include "features/economy/passes/advertisement_links.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/economy/passes/rules/advertisement.h"
#include "master/master_repository.h"
#include "master/queries/gacha.h"
#include "pmaster/gacha.pb.h"
#include "scene/args/character_args.h"
#include "scene/args/economy_args.h"
#include "scene/args/field_args.h"
#include "scene/links/link_arguments.h"
#include "schema/each_row.h"

namespace economy {
namespace {

using BlacksmithMenu = scene::BlacksmithSceneParameter::SubTitleType;

scene::SceneArgPtr FirstGachaWithViewsLeft() {
  const auto arg = std::make_shared<scene::GachaTopArg>();
  schema::UseEach(master::MasterRepository::Get<pmaster::Gacha>(), [&](const auto* gacha) {
    if (arg->gachaId != 0 || !master::IsInSession(*gacha)) return;
    if (AdvertisementRepository::Create(gacha->advertising_id()).GetRemainingCount() > 0) arg->gachaId = gacha->id();
  });
  return arg;
}

scene::SceneArgPtr HousingAdvertisementShop() {
  const auto arg = std::make_shared<scene::FieldNormalArgs>();
  arg->uiMode = scene::FieldNormalArgs::Mode::Roriz;
  arg->viewMode = scene::FieldNormalArgs::View::Advertisement;
  return arg;
}

scene::SceneArgPtr AdvertisingMissions() {
  const auto arg = std::make_shared<scene::MissionArgs>();
  arg->missionRestoreData.type = scene::MissionArgs::MissionType::Advertising;
  return arg;
}

template <BlacksmithMenu menu>
scene::SceneArgPtr BlacksmithAt() {
  const auto arg = std::make_shared<scene::BlacksmithSceneParameter>();
  arg->subTitle = menu;
  return arg;
}

struct AdvertisementLink {
  proto::AdvertisingType::Enum type;
  client::ContentType::Enum content;
  const char* scene;
  scene::SceneArgPtr (*makeArg)() = nullptr;
};

const AdvertisementLink* FindLink(proto::AdvertisingType::Enum type) {
  using Type = proto::AdvertisingType;
  using Content = client::ContentType;
  static constexpr AdvertisementLink kLinks[] = {
      {Type::Gacha, Content::Gacha, "gacha_top", FirstGachaWithViewsLeft},
      {Type::Shop, Content::Hideout, "field_normal", HousingAdvertisementShop},
      {Type::Mission, Content::Mission, "mission", AdvertisingMissions},
      {Type::OptionSkill, Content::ChangeLatentAbility, "blacksmith", BlacksmithAt<BlacksmithMenu::OptionChange>},
      {Type::DungeonAbyss, Content::LoopQuest, "dungeon_abyss"},
      {Type::DungeonWeekMonster, Content::DailyQuest, "dungeon_weekmonster"},
      {Type::DungeonTreasure, Content::DailyQuest, "dungeon_treasure"},
      {Type::EquipmentEvolutionSynthesis, Content::Synthetic, "blacksmith",
       BlacksmithAt<BlacksmithMenu::UnitSynthetic>},
  };
  const auto found = std::ranges::find(kLinks, type, &AdvertisementLink::type);
  return found == std::end(kLinks) ? nullptr : found;
}

// Asks the screen's own lock, since the dungeons of a section open one after another.
bool IsScreenLocked(proto::AdvertisingType::Enum type) {
  const auto* link = FindLink(type);
  return !link ||
         common::ContentLock::IsLock(scene::GetLockContentType(link->scene, link->makeArg ? link->makeArg() : nullptr));
}

}  // namespace

client::ContentType::Enum GetContent(proto::AdvertisingType::Enum type) {
  if (const auto* link = FindLink(type)) return link->content;
  engine::LogError(engine::Format("Undefied advertising content, type: {0}!", engine::EnumName(type)));
  return client::ContentType::Default;
}

std::vector<AdvertisingPortalData> FindUnlockedOffers() {
  auto offers = AdvertisingPortal::CreateDataList();
  std::erase_if(offers, [](const auto& offer) { return IsScreenLocked(offer.type); });
  return offers;
}

void JumpForce(proto::AdvertisingType::Enum type) {
  const auto* link = FindLink(type);
  if (!link)
    return engine::LogError(engine::Format("Undefied advertising transition, type: {0}", engine::EnumName(type)));
  scene::Transition::Jump(link->scene, link->makeArg ? link->makeArg() : nullptr);
}

}  // namespace economy
