#include "features/character/skills/active_skill_detail_view.h"

#include "app/text/localized_format_string.h"
#include "engine/ui/theme.h"
#include "master/master_util.h"
#include "master/queries/skills.h"
#include "pmaster/skill.pb.h"
#include "ui/values/load_picture.h"

namespace character {
namespace {

// By `color_type`.
constexpr std::string_view kTagColors[] = {"control", "danger", "rarityR", "rarityHn", "rarityHr", "accent"};

}  // namespace

void SkillMetaTagView::SetTag(uint32_t tagId) {
  Object().SetActive(false);
  if (tagId == 0) return;
  const auto tag = master::ActiveSkillMetaTagMaster::FindById(tagId);
  if (!tag || tag->text_name() == 0) return;
  Object().SetActive(true);
  background->SetColor(
      engine::ThemeColor(kTagColors[tag->color_type() < std::size(kTagColors) ? tag->color_type() : 0]));
  label->SetText(master::MasterUtil::GetText(tag->text_name()));
}

void ActiveSkillDetailView::SetMaster(const MasterActiveSkill& skill) {
  iconLoad = ui::LoadPicture(*image, skill.iconAssetPath);
  nameText->SetText(skill.name);
  coolTimeText->SetText(app::Term("SkillCoolTimeLabel", MasterActiveSkill::TimeToString(skill.maxCoolTime)));
  tags->ForEach(skill.skillMetaTagIds, [](SkillMetaTagView& view, uint32_t tagId) { view.SetTag(tagId); });
  effects->SetModule(skill.GetSkillModule());
}

}  // namespace character
