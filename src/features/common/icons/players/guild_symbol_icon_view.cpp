#include "features/common/icons/players/guild_symbol_icon_view.h"

#include "app/asset_names/resource_prefix.h"
#include "app/singleton.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/rx/sources.h"
#include "engine/scene/build.h"
#include "features/gvg/war/rules/guild_info.h"
#include "ui/input_lock/interactable_masks.h"

namespace common {
namespace {

using app::ResourcePrefix;

std::string SymbolPartName(ResourcePrefix prefix, uint32_t id) {
  return engine::Format("{0}{1:0000}", static_cast<uint32_t>(prefix), id);
}

bool IsComplete(const assets::GuildSymbolData& data) {
  return data.symbolId != 0 && data.plateId != 0 && data.bgColorRGBA != 0;
}

// Each scene has one maker, so that meshes share their textures.
class SharedSymbolMaker : public app::Singleton<SharedSymbolMaker> {
 public:
  assets::GuildSymbolTextureMaker& Get() {
    if (!maker) maker = engine::Build<assets::GuildSymbolTextureMaker>();
    return *maker;
  }

 private:
  engine::Weak<assets::GuildSymbolTextureMaker> maker;
};

assets::GuildSymbolData SymbolOf(const gvg::GuildInfo& guild) {
  const auto& [symbolId, plateId, colour] = guild.symbol;
  return {static_cast<uint32_t>(symbolId), static_cast<uint32_t>(plateId), colour};
}

}  // namespace

std::span<const uint32_t> GuildSymbolBGColorSettings::Colors() {
  static constexpr uint32_t kColors[] = {0xB23A4CFF, 0xD9662EFF, 0xC99A22FF, 0x3D9A6AFF, 0x1F8A94FF,
                                         0x3F7FC4FF, 0x3B4399FF, 0x7A4FB0FF, 0xC8599AFF, 0x3A3F52FF};
  return kColors;
}

void GuildSymbolIconView::Load(const assets::GuildSymbolData& data) {
  if (!IsComplete(data) || !IsNeedUpdate(data)) return;
  shown = data;
  background->SetImageColor(data.BackgroundColor());
  background->SetAssetPath({kGuildSymbolBundle, SymbolPartName(ResourcePrefix::IconGuildSymbolBG, data.plateId)});
  plate->SetAssetPath({kGuildSymbolBundle, SymbolPartName(ResourcePrefix::IconGuildSymbolPlate, data.plateId)});
  symbol->SetAssetPath({kGuildSymbolBundle, SymbolPartName(ResourcePrefix::IconGuildSymbolSymbol, data.symbolId)});
}

void GuildSymbolIconView::Clear() {
  shown = {};
  for (ui::AssetBundleImage* const image : {background.Get(), plate.Get(), symbol.Get()}) image->ClearImage();
}

rx::Observable<rx::Unit> GuildSymbolIconView::ObserveOnTapButton() const {
  return button ? button->ObserveClick() : rx::Never<rx::Unit>();
}

void GuildSymbolIconView::Load(const gvg::GuildInfo& guild) { Load(SymbolOf(guild)); }

void GuildSymbolIconView::EnableButton(bool isEnabled) {
  if (button) ui::SetUsable(*button, isEnabled);
}

void GuildSymbolIconViewForMesh::Load(const gvg::GuildInfo& guild, gvg::eTeam team) {
  baseView->SetMaterials({guildIcons.Get().at(team == gvg::eTeam::Red ? 0 : 1)});
  Load(SymbolOf(guild));
}

void GuildSymbolIconViewForMesh::Load(const assets::GuildSymbolData& data) {
  baseView->Object().SetActive(false);  // without its texture the mesh would be white, or show the symbol before
  wanted = data;
  if (IsComplete(data)) Run(LoadAsync(data));
}

engine::Task<> GuildSymbolIconViewForMesh::LoadAsync(assets::GuildSymbolData data) {
  const std::vector names{SymbolPartName(ResourcePrefix::IconGuildSymbolSymbol, data.symbolId),
                          SymbolPartName(ResourcePrefix::IconGuildSymbolPlate, data.plateId),
                          SymbolPartName(ResourcePrefix::IconGuildSymbolBG, data.plateId)};
  auto& manager = assets::AsyncLoadingManager::Instance();
  const auto request = manager.Request({.dataPath = kGuildSymbolBundle, .names = names});
  co_await request;
  if (IsDestroyed() || wanted.IsDifference(data)) co_return;
  data.symbol = manager.GetData<engine::Texture>(kGuildSymbolBundle, names[0]);
  data.plate = manager.GetData<engine::Texture>(kGuildSymbolBundle, names[1]);
  data.background = manager.GetData<engine::Texture>(kGuildSymbolBundle, names[2]);
  baseView->properties.Set("_MainTex", SharedSymbolMaker::Instance().Get().GetTexture(data));
  baseView->Object().SetActive(true);
}

}  // namespace common
