// A guild's symbol, on a screen or on a 3D mesh. Data with a zero in it is ignored.
//
//   symbol->Load(assets::GuildSymbolData::FromSummary(guild));

#pragma once

#include <span>

#include "assets/icons/guild_symbol.h"
#include "engine/graphics/renderer.h"
#include "engine/ui/button.h"
#include "ui/images/asset_bundle_image.h"

namespace gvg {
enum class eTeam : int32_t;
struct GuildInfo;
}  // namespace gvg

namespace common {

// The bundle with the pictures of all guild symbols.
inline constexpr char kGuildSymbolBundle[] = "790000000";

struct GuildSymbolBGColorSettings {
  static std::span<const uint32_t> Colors();  // the colours that a guild can choose, as 0xRRGGBBAA
};

class GuildSymbolIconView : public engine::Component {
 public:
  void Load(const assets::GuildSymbolData& data);
  void Load(const gvg::GuildInfo& guild);
  bool IsNeedUpdate(const assets::GuildSymbolData& data) const { return shown.IsDifference(data); }
  void Clear();

  // Only emits where the layout adds the button: "button": { "@style": "hitArea" }.
  rx::Observable<rx::Unit> ObserveOnTapButton() const;
  void EnableButton(bool isEnabled);

 private:
  engine::Ref<ui::AssetBundleImage> background{this, "background"}, plate{this, "plate"}, symbol{this, "symbol"};
  engine::Ref<engine::Button> button{this, "button", engine::Optional};
  assets::GuildSymbolData shown;
};

// A guild's symbol on a 3D mesh. It is drawn off screen first, since a mesh takes one texture.
class GuildSymbolIconViewForMesh : public engine::Component {
 public:
  // Shows the symbol with the material of the side for which the guild fights.
  void Load(const gvg::GuildInfo& guild, gvg::eTeam team);
  void Load(const assets::GuildSymbolData& data);

 private:
  engine::Task<> LoadAsync(assets::GuildSymbolData data);

  engine::Ref<engine::MeshRenderer> baseView{this, "baseView"};
  // The materials of the red and the blue team.
  engine::Setting<std::vector<engine::MaterialPtr>> guildIcons{this, "guildIcons"};
  assets::GuildSymbolData wanted;
};

}  // namespace common
