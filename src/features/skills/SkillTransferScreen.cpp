/*
 * Fills a screen that compares the role's current job style with the one before it. OnLoadSuccess
 * binds both ways out, attaches the effect and then runs ShowJob and ShowAttributes once; ShowJob
 * hands the list of skills from its table row on to ShowSkills. Everything is read from the store
 * at that moment, so JobSkillType and JobSkillTypeLast must already hold the new and the old style
 * when the screen loads.
 */
#include "features/skills/SkillTransferScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/unit/RoleAttrLayer.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_character_create.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/Pictures.h"
#include "ui/UIControlBase.h"

// The lists are used in parallel: skillNames needs a label for each entry of skillSps, and lbOld
// and lbNew need three each, in the order noted below.
class SkillTransferScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnSure, btnCloseMask;
  Handle<Label> lbJobDesc, jobName, roleName, jobNameEng;
  Handle<Sprite2D> roleSp;
  std::vector<Handle<Sprite>> skillSps;
  std::vector<Handle<Label>> skillNames;
  std::vector<Handle<Label>> lbOld, lbNew;  // attack, defence, hp
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnSure", btnSure)("btnCloseMask", btnCloseMask)("lbJobDesc", lbJobDesc)("jobName", jobName);
    f("roleName", roleName)("jobNameEng", jobNameEng)("roleSp", roleSp)("skillSps", skillSps, 4);
    f("skillNames", skillNames, 4)("lbOld", lbOld, 3)("lbNew", lbNew, 3);
  }
};

void SkillTransferScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnSure, On<&SkillTransferScreen::GoBack>(this));
  BindClick(control->btnCloseMask, On<&SkillTransferScreen::GoBack>(this));
  AttachAsset("arts/effect/$2d_prefeb/$Common/UI_zhuanzhi_effect.prefab", mPanelRoot);
  ShowJob();
  ShowAttributes();
  SoundManager::PlayUISound(UISoundID::ChangeJobPanel);
}

void SkillTransferScreen::ShowJob() {
  static const std::pair<Color, Color> kColors[] = {{Color::white, Color::white},  // text and outline, by style
                                                    {ToColor(0xb4eae6), ToColor(0x3046a2)},
                                                    {ToColor(0xdcd19e), ToColor(0xa45713)}};
  auto& c = *control;
  auto store = Store();
  auto tables = DataManager::Instance();
  const int32 job = store->RoleJobId(), style = store->JobSkillType();
  auto row = tables->GetJobChangeByIDJOB(job, style);
  c.lbJobDesc->SetText(GetUIText(row->job_change_desc()));
  // Cleared first, so that a row without a picture leaves none standing.
  c.roleSp->sprite = nullptr;
  if (!row->job_change_pic().empty())
    CommonUtil::LoadSprite("Prefab/Atlas/$SkillTransferScreen/role/" + row->job_change_pic(), c.roleSp);
  c.jobName->SetText(GetUIText(row->job_name()));
  // A style outside 0 to 2 has no entry in kColors, so the label then keeps its own colours.
  if (style >= 0 && style < 3) std::tie(c.jobName->color, c.jobName->effectColor) = kColors[style];
  if (auto role = tables->GetCharacterCreateByid(job)) {
    c.roleName->SetText(GetUIText(role->name_cn()));
    c.jobNameEng->SetText(Replace(GetUIText(role->name_eng()), "/", ""));
  }
  ShowSkills(row->job_change_skill());
}

// The leaves are ids parted by commas. The loop runs over the slots, not the ids: "11,12" with
// four slots fills the first two and hides the rest, and ids beyond the last slot are ignored. An
// id without a leaf hides its slot as well.
void SkillTransferScreen::ShowSkills(const std::string& leaves) {
  auto& c = *control;
  const auto ids = Split(leaves, ',');
  for (size_t i = 0; i < c.skillSps.size(); i++) {
    auto leaf = i < ids.size()
                    ? DataManager::Instance()->GetSkillLeafById(Ex::ParseInt(ids[i]), Store()->RoleJobId(), -1)
                    : nullptr;
    Show(c.skillSps[i], static_cast<bool>(leaf));
    SetTxt(c.skillNames[i], leaf ? GetUIText(leaf->name()) : "");
    if (leaf) ItemShowCompent::SetItemIcon(c.skillSps[i], IconRes(*leaf));
  }
}

// Both layers are built with the same job and levels, so the style alone makes the difference
// between the columns.
void SkillTransferScreen::ShowAttributes() {
  auto store = Store();
  auto layerOf = [&](int32 style) {
    return RoleBaseLayer(store->RoleJobId(), style, store->RoleBaseInfo->level(), store->RoleBaseInfo->top_level());
  };
  const auto before = layerOf(store->JobSkillTypeLast), now = layerOf(store->JobSkillType());
  const std::pair<int32, int32> values[] = {
      {before.attack(), now.attack()}, {before.defense(), now.defense()}, {before.hp(), now.hp()}};
  for (size_t i = 0; i < std::size(values); i++) {
    SetTxt(control->lbOld.at(i), values[i].first);
    SetTxt(control->lbNew.at(i), values[i].second);
    // Only a loss is grey: 100 to 90 is grey, while 100 to 100 keeps the bright colour like a
    // gain.
    control->lbNew[i]->color = values[i].second < values[i].first ? ToColor(0x9f9f9f) : ToColor(0xf7e5be);
  }
}
SCREEN(SkillTransferScreen);
