/*
 * Fills the views of a title from its definition. The view for a whole title passes the definition
 * on to its icon and sets the texts; optional parts missing from a layout are skipped.
 */
#include "features/social/titles/player_title_views.h"

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"

namespace social {

void PlayerTitleIcon::SetPlayerTitle(const PlayerTitleDefinition& title) {
  const std::string name = std::to_string(title.resourceId);
  frame->SetAssetPath({name, name});
  if (!icon) return;
  const std::string rarity = GetCategoryPlayerTitleIconAssetName(title.titleCategory);
  // Set in both cases, because a reused icon may have been hidden by a title without a rarity.
  icon->Object().SetActive(!rarity.empty());
  if (!rarity.empty()) icon->SetSprite(assets::ResourceContext::Instance().Icon(rarity));
}

void PlayerTitleDefinitionView::SetPlayerTitle(const PlayerTitleDefinition& title) {
  icon->SetPlayerTitle(title);
  nameView->SetText(title.Name());
  if (descriptionView) descriptionView->SetText(title.Description());
  if (!buffView) return;
  const std::string buff = title.Buff().ToText();
  buffView->SetText(buff.empty() ? app::Term("PlayerTitle/NoBuff").ToString() : buff);
}

void PlayerTitleDefinitionView::SetPlayerTitle(uint32_t titleId) {
  const auto title = PlayerTitleDefinitionRepositoryByMaster::Instance().Find(titleId);
  // Also shows the view again after an id that wasn't found.
  Object().SetActive(title != nullptr);
  if (title) SetPlayerTitle(*title);
}

}  // namespace social
