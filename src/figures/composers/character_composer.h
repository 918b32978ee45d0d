// Everything that it takes to put one kind of character on screen. Each load goes through a cache: equal characters
// share what it returns, which may still be loading, and which stays cached for as long as somebody holds it.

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
  // Null for monsters and NPCs: all their states are base states.
  virtual StateAssetLoaderPtr LoadBaseStateUnique() const { return nullptr; }
  virtual StateAssetLoaderPtr LoadSkillState(const std::string& /*stateName*/) const { return nullptr; }
  std::vector<StateAssetLoaderPtr> LoadSkillStates(const std::vector<std::string>& stateNames) const;  // without nulls
  virtual std::shared_ptr<CharacterIcon> LoadIcon() const { return nullptr; }                          // null for NPCs
};
using ComposerPtr = std::shared_ptr<const ICharacterComposer>;

class AvatarComposer : public ICharacterComposer {
 public:
  // The model alone needs only the first.
  explicit AvatarComposer(AvatarCreateData avatar, app::Weapon::Type weaponType = app::Weapon::Default,
                          int timelineType = 0, uint32_t iconId = 0)
      : avatar(std::move(avatar)), weaponType(weaponType), timelineType(timelineType), iconId(iconId) {}

  ModelLoaderPtr LoadModel() const override;
  StateAssetLoaderPtr LoadBaseState() const override;
  StateAssetLoaderPtr LoadBaseStateUnique() const override;
  StateAssetLoaderPtr LoadSkillState(const std::string& stateName) const override;
  std::shared_ptr<CharacterIcon> LoadIcon() const override;  // InvalidOperation without an icon id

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
  // `id` is an equipment id for avatars, else a model id. ArgumentError for an unknown type.
  static ComposerPtr Create(CharacterType type, uint32_t id, uint32_t size = 0, uint32_t variation = 0);
  static ComposerPtr Create(const pmaster::Monster& monster);
  static ComposerPtr Create(const pmaster::Npc& npc);
  static ComposerPtr CreateFromMonsterId(uint32_t id);
  static ComposerPtr CreateFromNpcId(uint32_t id);
};

// Drops all cached models, states and icons that nobody holds.
void ReleaseUnusedCharacterAssets();

}  // namespace figures
