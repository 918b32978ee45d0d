/*
 * Chooses the loaders for a character's model, states and icon, and shares them through caches.
 * The factory turns a type and an id, or a row of master data, into a composer, which holds just
 * the values from which its load functions build a cache key and, on a miss, a new loader. Avatar
 * models have a cache apart from those of monsters and NPCs, whereas the base states of all three
 * go into one cache, as do the icons of avatars and monsters.
 */
#include "figures/composers/character_composer.h"

#include "app/asset_names/asset_names.h"
#include "assets/cache/cache_context.h"
#include "assets/cache/cache_keys.h"
#include "figures/avatars/avatar_equipment.h"
#include "master/look_up.h"
#include "master/queries/monsters.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/npc.pb.h"

namespace figures {
namespace {

using AvatarModels = assets::SharedCache<CharacterModelLoader, assets::AvatarCapacity>;
using CharacterModels = assets::SharedCache<CharacterModelLoader, assets::ModelCapacity>;
using BaseStates = assets::SharedCache<StateAssetLoader, assets::BaseStateCapacity>;
using UniqueStates = assets::SharedCache<StateAssetLoader, assets::BaseStateUniqueCapacity>;
using SkillStates = assets::SharedCache<StateAssetLoader, assets::SkillStateCapacity>;
using Icons = assets::SharedCache<CharacterIcon, assets::AvatarIconCapacity>;

// If the key is missing, the content is constructed from the arguments.
template <class Cache, class... Arguments>
typename Cache::Content Cached(const std::string& key, int capacity, const Arguments&... arguments) {
  using Content = typename Cache::Content::element_type;
  // The arguments only matter on a miss, so the key has to distinguish everything that they change
  // in the content.
  return Cache::Instance().GetOrCreate(key, capacity, [&] { return std::make_shared<Content>(arguments...); });
}

std::shared_ptr<CharacterIcon> CachedIcon(uint32_t iconId) {
  return Cached<Icons>(assets::AvatarIconCacheKey(iconId), 1, iconId);
}

}  // namespace

std::vector<StateAssetLoaderPtr> ICharacterComposer::LoadSkillStates(const std::vector<std::string>& stateNames) const {
  std::vector<StateAssetLoaderPtr> loaders;
  for (const std::string& name : stateNames) {
    // The default LoadSkillState returns null, so monsters and NPCs end up with an empty list.
    if (auto loader = LoadSkillState(name)) loaders.push_back(std::move(loader));
  }
  return loaders;
}

// The loader is built from the same data as the key, so a new field that alters the model must
// also alter CreateCacheKey.
ModelLoaderPtr AvatarComposer::LoadModel() const { return Cached<AvatarModels>(avatar.CreateCacheKey(), 1, avatar); }

StateAssetLoaderPtr AvatarComposer::LoadBaseState() const {
  return Cached<BaseStates>(assets::BaseStateCacheKey(weaponType), 1, StateAssetNames::ForAvatar(weaponType));
}

StateAssetLoaderPtr AvatarComposer::LoadBaseStateUnique() const {
  // Base states are shared by all avatars with the same weapon type; these also depend on the
  // timeline type, so the key contains both.
  return Cached<UniqueStates>(assets::BaseStateUniqueCacheKey(weaponType, timelineType), 1,
                              StateAssetNames::ForUniqueStates(weaponType, timelineType), false);
}

StateAssetLoaderPtr AvatarComposer::LoadSkillState(const std::string& stateName) const {
  // The state's name is the whole key, so avatars with different weapons share the loader of a
  // skill.
  return Cached<SkillStates>(stateName, 1, StateAssetNames::ForSkill(stateName));
}

std::shared_ptr<CharacterIcon> AvatarComposer::LoadIcon() const {
  // 0 is the constructor's default, so a composer made from avatar data alone can load a model but
  // no icon.
  if (iconId == 0) throw engine::InvalidOperation("Avatar icon id is 0.");
  return CachedIcon(iconId);
}

ModelLoaderPtr MonsterComposer::LoadModel() const {
  // The size only decides how much of the cache's capacity the model takes; the loader doesn't
  // receive it.
  return Cached<CharacterModels>(assets::MonsterCacheKey(modelId), assets::GetCapacitySize(size), modelId);
}

// The states of two variations have different names, so they can't share a cache entry.
StateAssetLoaderPtr MonsterComposer::LoadBaseState() const {
  // Variation 2 adds ".2" to the key. The suffix also keeps a monster apart from an NPC with the
  // same model id, whose entry in this cache has the plain key.
  return Cached<BaseStates>(assets::BaseStateCacheKey(modelId) + "." + std::to_string(variation), 1,
                            StateAssetNames::ForMonster(std::to_string(modelId), variation));
}

std::shared_ptr<CharacterIcon> MonsterComposer::LoadIcon() const {
  return CachedIcon(static_cast<uint32_t>(app::ToMonsterIconId(static_cast<int>(modelId))));
}

ModelLoaderPtr NpcComposer::LoadModel() const {
  return Cached<CharacterModels>(assets::NpcCacheKey(modelId), assets::NpcCapacitySize, modelId);
}

StateAssetLoaderPtr NpcComposer::LoadBaseState() const {
  return Cached<BaseStates>(assets::BaseStateCacheKey(modelId), 1, StateAssetNames::ForNpc(std::to_string(modelId)));
}

ComposerPtr CharacterComposerFactory::Create(CharacterType type, uint32_t id, uint32_t size, uint32_t variation) {
  if (type == CharacterType::Monster) return std::make_shared<MonsterComposer>(id, size, variation);
  if (type == CharacterType::Npc) return std::make_shared<NpcComposer>(id);
  if (type != CharacterType::Avatar)
    throw engine::ArgumentError(
        engine::Format("Invalid CharacterComposerFactory Create  characterType = {0} / id = {1} / size = {2} / "
                       "variation = {3} ",
                       static_cast<uint32_t>(type), id, size, variation),
        "type");
  // Throws if the equipment has no character. The avatar is then built without skins, and its
  // weapon and timeline types come from the same character.
  const pmaster::EquipmentCharacter& character = AvatarEquipment::GetFrontCharacter(id);
  return std::make_shared<AvatarComposer>(
      AvatarEquipment::CreateWithSkin(character), app::Weapon::FromNumber(character.weapon_type()),
      static_cast<int>(character.weapon_timeline_type()), master::Find<pmaster::Equipment>(id)->icon_m());
}

ComposerPtr CharacterComposerFactory::Create(const pmaster::Monster& monster) {
  // Passes on the model id, not the id of the row, so different monsters with the same model and
  // variation can share their assets.
  return Create(TypeOf(monster), monster.model_id(), static_cast<uint32_t>(SizeOf(monster)),
                master::FindVariation(monster));
}

ComposerPtr CharacterComposerFactory::Create(const pmaster::Npc& npc) { return Create(TypeOf(npc), npc.model_id()); }

ComposerPtr CharacterComposerFactory::CreateFromMonsterId(uint32_t id) {
  const auto monster = master::Find<pmaster::Monster>(id);
  // A missing row becomes an exception, so callers don't have to check the composer for null.
  if (!monster) throw engine::KeyNotFound(engine::Format("The master data has no monster {0}.", id));
  return Create(*monster);
}

ComposerPtr CharacterComposerFactory::CreateFromNpcId(uint32_t id) {
  const auto npc = master::Find<pmaster::Npc>(id);
  if (!npc) throw engine::KeyNotFound(engine::Format("The master data has no NPC {0}.", id));
  return Create(*npc);
}

void ReleaseUnusedCharacterAssets() {
  // Each cache is an instance of its own, so a newly added one needs its own call here.
  AvatarModels::Instance().ReleaseUnused();
  CharacterModels::Instance().ReleaseUnused();
  BaseStates::Instance().ReleaseUnused();
  UniqueStates::Instance().ReleaseUnused();
  SkillStates::Instance().ReleaseUnused();
  Icons::Instance().ReleaseUnused();
}

}  // namespace figures
