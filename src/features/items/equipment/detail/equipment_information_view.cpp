#include "features/items/equipment/detail/equipment_information_view.h"

#include "assets/resource_context.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/equipment_skills.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/job.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "puser/equipment.pb.h"

namespace items {
namespace {

using character::DisplayParameter;
using character::ParameterFactory;
using character::PassiveSkillDescription;
using character::PassiveSkillDetailView;

size_t MaxAwakening(const pmaster::Equipment& row) {
  return master::CharacterAwakeningMaster::FindGroupById(row.equipment_awakening_id()).size();
}

std::string NumberedTitle(const std::string& title, int number) { return engine::Format("{0} {1}", title, number); }

}  // namespace

void EquipmentInformationView::ShowPage(EquipmentInformationTab tab) {
  detailRoot->SetActive(tab == EquipmentInformationTab::Detail);
  skillRoot->SetActive(tab == EquipmentInformationTab::Skill);
  runes->root->SetActive(tab == EquipmentInformationTab::Rune);
  awakenRoot->SetActive(tab == EquipmentInformationTab::Awaken);
  scrollRect->SetVerticalPosition(1);
}

void EquipmentInformationView::FillDetail(const LightweightEquipment& equipment) {
  constexpr uint32_t kSpecialCostumeType = 1;
  const pmaster::Equipment& row = equipment.Master();
  if (const auto label = EquipmentCategoryLabelSettings::Get(equipment.Category())) {
    categoryBackground->SetColor(label->color);
    categoryNameText->SetText(label->Name());
  }
  const auto job = row.job_id() != 0 ? master::Find<pmaster::Job>(row.job_id()) : nullptr;
  jobIconImage->Object().SetActive(job != nullptr);
  if (job) jobIconImage->SetSprite(assets::ResourceContext::Instance().JobIcon(row.job_id()));
  jobNameText->SetText(job ? master::MasterUtil::GetText(job->text_name()) : "-");
  specialCostumeObj->SetActive(row.type() == kSpecialCostumeType);
  FillGrowth(equipment);
  FillParameters(equipment.User());
}

void EquipmentInformationView::FillGrowth(const LightweightEquipment& equipment) {
  const puser::Equipment& user = equipment.User();
  levelText->SetText(engine::Format("{0} / {1}", user.level(), LevelMax(user)));
  limitBreakText->SetText(engine::Format("+{0}", user.limit_break()));
  enhancementText->SetText(engine::Format("+{0}", user.enhancement()));
  awakeningText->SetText(engine::Format("{0} / {1}", user.awakening(), MaxAwakening(equipment.Master())));
}

void EquipmentInformationView::FillParameters(const puser::Equipment& equipment) {
  const auto enhanced = ParameterFactory::CreateBaseParameterByEquipment(equipment);
  auto unenhanced = equipment;  // not ReplaceEquipmentEnhancement: some stats come from the awakening alone
  unenhanced.set_enhancement(0);
  const auto basic = ParameterFactory::CreateBaseParameterByEquipment(unenhanced);
  specialParameterListView->SetParameters(DisplayParameter::Specials(), basic, enhanced, true);
  basicParameterListView->SetParameters(DisplayParameter::Basics(), basic, enhanced, true);
  otherParameterListView->SetParameters(DisplayParameter::Others(), basic, enhanced, true);
  optionParameterListView->SetPassiveSkills(character::GetOptionSkills(equipment));
}

void EquipmentInformationView::FillSkills(const LightweightEquipment& equipment) {
  const auto actives = master::HasActiveSkill(equipment.Master()) ? EquipmentActiveSkill::Create(equipment.User())
                                                                  : std::vector<EquipmentActiveSkill>();
  activeSkills->root->SetActive(!actives.empty());
  activeSkills->ForEach(actives, [](character::ActiveSkillDetailView& row, const EquipmentActiveSkill& skill) {
    row.SetMaster(skill.master);
    row.SetCurrentLevel(skill.currentLevel);
    row.SetMaxLevel(skill.maxLevel);
  });

  const auto supports = EquipmentPassiveSkillInfo::Create(equipment.User());
  int number = 0;
  supportSkills->ForEach(supports, [&number](PassiveSkillDetailView& row, const EquipmentPassiveSkillInfo& skill) {
    row.SetDescription(
        NumberedTitle(app::Term("SkillDetail/SupportSkill"), ++number),
        PassiveSkillDescription::CreateOrEmpty(*master::Find<pmaster::PassiveSkill>(skill.passiveSkillId)));
    row.SetLock(skill.isLearned ? "" : skill.GetReleaseConditionText());
  });

  emptySkillText->Object().SetActive(actives.empty() && supports.empty());
  emptySkillText->SetText(IsStylishEquipment(equipment.Category())
                              ? app::Term("CharacterTop/LabelEmptySkill")
                              : app::Term("CharacterTop/LabelUpgradeRarityGetSkill"));
}

void EquipmentInformationView::FillRunes(const std::vector<RuneSlotRow>& rows) {
  runes->ForEach(
      rows, [](RuneDetailView& view, const RuneSlotRow& row) { view.SetRune(row.rune, row.isLock, row.isExRune); });
}

void EquipmentInformationView::FillAwakening(const LightweightEquipment& equipment) {
  const pmaster::EquipmentAwakening& stage = CurrentAwakening(equipment.User());
  const auto stats = ParameterFactory::CreateBaseParameterByEquipment(stage);
  levelAwakeningText->SetText(app::ToCommaString(equipment.User().awakening()));
  powerAwakeningText->SetText(app::ToCommaString(character::Calculator::CalcPowerByParameter(stats)));
  awakenParameterListView->SetParametersAwakening(DisplayParameter::Basics(), stats, stats, false, true);
  emptyAwakeningText->Object().SetActive(stage.lv() == 0);
  emptyAwakeningText->SetText(MaxAwakening(equipment.Master()) == 0 ? app::Term("CharacterTop/CannotAwaken")
                                                                    : app::Term("CharacterTop/NotAwakened"));

  const uint32_t skillIds[] = {stage.passive_skill_id_1(), stage.passive_skill_id_2(), stage.passive_skill_id_3(),
                               stage.passive_skill_id_4(), stage.passive_skill_id_5()};
  auto skills = character::EquipmentPassiveSkill::CreateAwakeningPassiveSkill(skillIds);
  std::erase(skills, nullptr);
  int number = 0;
  awakenSkills->ForEach(skills, [&number](PassiveSkillDetailView& row, const pmaster::PassiveSkill* skill) {
    row.SetDescription(NumberedTitle(app::Term("Awakening/LabelEffect"), ++number),
                       PassiveSkillDescription::CreateOrEmpty(*skill));
  });
}

}  // namespace items
