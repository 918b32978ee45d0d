// Loads everything needed to show a character. All functions use caches: equal characters share the result, which may
// still be loading, and which stays cached while there are references to it.

#pragma once

#include <memory>

#include "figures/actions/state_asset_loader.h"
#include "figures/composers/character_icon.h"
#include "figures/composers/character_model_loader.h"

namespace figures {

using ModelLoaderPtr = std::shared_ptr<CharacterModelLoader>;
using StateAssetLoaderPtr = std::shared_ptr<StateAssetLoader>;

class ICharacterComposer {
 public:
  virtual ~ICharacterComposer() = default;

  virtual ModelLoaderPtr LoadModel() const = 0;
  virtual StateAssetLoaderPtr LoadBaseState() const = 0;
  // Null for monsters and NPCs, which only have base states.
  virtual StateAssetLoaderPtr LoadBaseStateUnique() const { return nullptr; }
  virtual StateAssetLoaderPtr LoadSkillState(const std::string& /*stateName*/) const { return nullptr; }
  // Without null entries.
  std::vector<StateAssetLoaderPtr> LoadSkillStates(const std::vector<std::string>& stateNames) const;
  virtual std::shared_ptr<CharacterIcon> LoadIcon() const { return nullptr; }  // null for NPCs
};
using ComposerPtr = std::shared_ptr<const ICharacterComposer>;

class AvatarComposer : public ICharacterComposer {
 public:
  // To load only the model, the first argument is enough.
  explicit AvatarComposer(AvatarCreateData avatar, app::Weapon::Type weaponType = app::Weapon::Default,
                          int timelineType = 0, uint32_t iconId = 0)
      : avatar(std::move(avatar)), weaponType(weaponType), timelineType(timelineType), iconId(iconId) {}

  ModelLoaderPtr LoadModel() const override;
  StateAssetLoaderPtr LoadBaseState() const override;
  StateAssetLoaderPtr LoadBaseStateUnique() const override;
  StateAssetLoaderPtr LoadSkillState(const std::string& stateName) const override;
  std::shared_ptr<CharacterIcon> LoadIcon() const override;  // throws InvalidOperation without an icon id

 private:
  AvatarCreateData avatar;
  app::Weapon::Type weaponType;
  int timelineType;
  uint32_t iconId;
};

class MonsterComposer : public ICharacterComposer {
 public:
  MonsterComposer(uint32_t modelId, uint32_t size, uint32_t variation)
      : modelId(modelId), size(size), variation(variation) {}

  ModelLoaderPtr LoadModel() const override;
  StateAssetLoaderPtr LoadBaseState() const override;
  std::shared_ptr<CharacterIcon> LoadIcon() const override;

 private:
  uint32_t modelId, size, variation;
};

class NpcComposer : public ICharacterComposer {
 public:
  explicit NpcComposer(uint32_t modelId) : modelId(modelId) {}

  ModelLoaderPtr LoadModel() const override;
  StateAssetLoaderPtr LoadBaseState() const override;

 private:
  uint32_t modelId;
};

struct CharacterComposerFactory {
  // `id` is an equipment id for avatars, otherwise a model id. Throws ArgumentError for an unknown type.
  static ComposerPtr Create(CharacterType type, uint32_t id, uint32_t size = 0, uint32_t variation = 0);
  static ComposerPtr Create(const pmaster::Monster& monster);
  static ComposerPtr Create(const pmaster::Npc& npc);
  static ComposerPtr CreateFromMonsterId(uint32_t id);
  static ComposerPtr CreateFromNpcId(uint32_t id);
};

// Removes all cached models, states and icons without references.
void ReleaseUnusedCharacterAssets();

}  // namespace figures
