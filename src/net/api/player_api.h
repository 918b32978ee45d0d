// Requests about the player's characters and profile, and about other players.

#pragma once

#include <array>
#include <span>

#include "net/call.h"

namespace proto {
class Nocontent;
class PlayerCreate;
class PlayerDetail;
class PlayerList;
class PlayerOtherList;
class PlayerRecommendList;
class PlayerSearchList;
}  // namespace proto

namespace net {

struct PlayerApi {
  // The appearance and name of a new character.
  struct CreateParameter {
    std::string nickName;
    uint32_t gender = 0, jobId = 0, skinColor = 0, hair = 0, face = 0, voice = 0;
  };

  // Creates a temporary character without a name, for accounts that have none yet. The final registration names it.
  static Call<proto::PlayerCreate> CreateProvisionalAsync();
  static Call<proto::Nocontent> DefinitiveRegistrationAsync(const CreateParameter& parameter);
  static Call<proto::PlayerCreate> CreateAsync(const CreateParameter& parameter);
  static Call<proto::PlayerList> ListAsync();
  // Selects the character for all later requests.
  static Call<proto::PlayerList> DeleteAsync(uint64_t playerId);

  static Call<proto::Nocontent> LoadAsync();   // returns all data, at login
  static Call<proto::Nocontent> PlayerSync();  // returns the changes since then

  static Call<proto::PlayerRecommendList> RecommendListAsync();
  static Call<proto::PlayerSearchList> SearchListAsync(std::string_view word);
  static Call<proto::PlayerDetail> PlayerDetailAsync(uint64_t playerId);
  static Call<proto::PlayerOtherList> PlayerOtherListAsync(std::span<const uint64_t> playerIds);

  static Call<proto::Nocontent> ChangeNickname(std::string_view nickname);
  static Call<proto::Nocontent> ChangeComment(std::string_view comment);
  static Call<proto::Nocontent> AvatarChange(uint32_t gender, uint32_t hair, uint32_t face, uint32_t skinColor,
                                             uint32_t voice);
  static Call<proto::Nocontent> ChangeCrystalAsync(uint32_t crystalId);

  struct Favorite {
    uint64_t equipmentId = 0, costume = 0, stylishHead = 0, stylishBody = 0;
  };
  static Call<proto::Nocontent> ChangeFavoriteAsync(std::span<const Favorite> favorites);

  static Call<proto::Nocontent> ExtendInventoryAsync(uint32_t count);
  static Call<proto::Nocontent> ExtendCharacterAsync(uint32_t count);
  static Call<proto::Nocontent> ExtendAccessoryAsync(uint32_t count);
};

}  // namespace net
