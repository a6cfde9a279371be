/*
 * Runs a screen with two tabs: the equipped skills with a carousel of three places, and a page
 * that raises the imprint of one skill. The skill for that page lies in Chosen(), outside of the
 * screen, so SetUnLockImprintInfo can set it before opening, and the screen then starts on the
 * imprint tab. Toggles drive ShowTab, which shows one page and fills it from the store. Closing
 * clears the choice.
 */
#include "features/skills/SkillScreen2.h"

#include "com/com_skill.pb.h"
#include "core/TransformExtension.h"
#include "data/DataManager.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/scene/Time.h"
#include "features/skills/ImprintItem.h"
#include "features/skills/SkillChoose.h"
#include "features/skills/SkillItem.h"
#include "lang/Statics.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Skills.h"
#include "ui/Pictures.h"

static constexpr int32 kTabs = 4930;  // group of the toggles

static Shared<Proto::Com::SkillInfo>& Chosen() { return Global<Shared<Proto::Com::SkillInfo>>(); }

// A page with the skills as toggles; its button raises the imprint of the chosen one, again and again while it is held.
class SkillScreenImprint final : public UIControlBase {
 public:
  // The lists run in parallel: index i in each belongs to the i-th equipped skill.
  std::vector<Handle<Toggle>> tgSkills;
  std::vector<Handle<Sprite>> spSkillIcons;
  std::vector<Handle<Label>> lbSKillLevels;
  std::vector<Handle<ImprintItem>> imprintItems;  // layouts may have some
  Handle<SceneObject> btnLevelUp;

  void ShowSkills() {
    const auto skills = Store()->GetEquipSkillInfos();
    for (size_t i = 0; i < std::min(skills.size(), tgSkills.size()); i++) {
      const auto& skill = *skills[i];
      // The object's name carries the skill's id; the loop that sets the toggles below compares it
      // with the chosen one.
      tgSkills[i]->object->name = std::to_string(skill.data_id());
      if (i < lbSKillLevels.size()) SetTxt(lbSKillLevels[i], "Lv." + std::to_string(skill.level()));
      auto row = DataManager::Instance()->GetSkillUpgrade(skill.data_id(), skill.level());
      // The icon is written as atlas and sprite with a comma between: "a,b" loads sprite b from
      // a.prefab. Without a row, or with another number of parts, the picture stays as it was.
      const auto icon = row ? Split(row->skill_icon(), ',') : std::vector<std::string>();
      if (icon.size() == 2 && i < spSkillIcons.size())
        CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + icon[0] + ".prefab", icon[1], spSkillIcons[i]);
    }
    // Runs after the naming, since it matches by name. With no skill chosen, the first toggle is
    // turned on.
    for (size_t i = 0; i < tgSkills.size(); i++)
      tgSkills[i]->SetValue(Chosen() ? tgSkills[i]->object->name == std::to_string(Chosen()->data_id()) : i == 0);
    BindClick(btnLevelUp, On<&SkillScreenImprint::OnImprintLevelUpClicked>(this));
    BindPress(btnLevelUp, {this, [this](auto, bool press) { bPress = press; }});
  }
  void Update() override {
    constexpr float kInterval = 0.2f;  // s
    // Limits a held button to one request per interval: after one at 10.0 s, frames up to 10.2 s
    // are skipped and the next one sends.
    if (!bPress || Time::time <= lastClickTime + kInterval) return;
    lastClickTime = Time::time;
    OnImprintLevelUpClicked();
  }
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("tgSkills", tgSkills, 3)("spSkillIcons", spSkillIcons, 3)("lbSKillLevels", lbSKillLevels, 3);
    f("imprintItems", imprintItems, Optional)("btnLevelUp", btnLevelUp);
  }

 private:
  void OnImprintLevelUpClicked() {
    // With no skill chosen, both the click and the held button do nothing.
    if (Chosen()) CClientSendMessage::SendSubSkillUpgradeReq(Chosen()->data_id(), 0);
  }
  bool bPress = false;
  decltype(Time::time) lastClickTime = 0;
};

// A skill tried on by a figure.
class SkillScreenPreview final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, goRoleParent;
  void Start() override {
    BindClick(btnClose, {this, [this] {
                           // The page is only hidden, not destroyed, so the figure has to be
                           // removed here or it would still be there at the next showing.
                           TransformExtension::DestroyAllChild(goRoleParent);
                           object->SetActive(false);
                         }});
  }
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("goRoleParent", goRoleParent);
  }
};

class SkillScreen2Control final : public UIControlBase {
 public:
  Handle<SceneObject> skillPage, btnClose;
  std::vector<Handle<SkillChoose>> skillChooses;  // middle, left, right
  std::vector<Handle<SkillItem>> skillItems;
  Handle<SkillScreenImprint> imprintPage;
  Handle<SkillScreenPreview> previewPage;  // layouts may have one
  Handle<Toggle> tgSkill, tgImprint;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("skillPage", skillPage)("skillChooses", skillChooses, 3)("skillItems", skillItems, 3);
    f("imprintPage", imprintPage)("previewPage", previewPage, Optional)("tgSkill", tgSkill)("tgImprint", tgImprint)(
        "btnClose", btnClose);
  }
};

void SkillScreen2::SetUnLockImprintInfo(Shared<Proto::Com::SkillInfo> info) { Chosen() = info; }

// The listeners and carousel_ must be ready before the last statement turns a toggle on, because
// that change leads to ShowTab, which draws from carousel_.
void SkillScreen2::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  BindClick(c.btnClose, On<&SkillScreen2::OnClickClose>(this));
  for (auto& tab : {c.tgSkill, c.tgImprint}) {
    tab->group = kTabs;
    tab->onChange.Add(On<&SkillScreen2::ShowTab>(this));
  }
  for (size_t i = 0; i < carousel_.size(); i++) {
    // Positions count from 1 while the lists count from 0, so index 0 is position 1. The order of
    // skillChooses in the layout must therefore match the enum.
    c.skillChooses.at(i)->skillPos = static_cast<SkillChoosePos>(i + 1);
    carousel_[i] = Store()->GetSkillIdBySkillPos(static_cast<SkillChoosePos>(i + 1));
  }
  (Chosen() ? c.tgImprint : c.tgSkill)->SetValue(true);
}

void SkillScreen2::ShowTab() {
  // Turning one tab on turns the other of its group off, and that one reports too; only the one
  // now on may switch pages.
  if (!Toggle::current->Value()) return;
  const bool isImprint = Toggle::current == control->tgImprint;
  Show(control->skillPage, !isImprint);
  Show(control->imprintPage, isImprint);
  isImprint ? control->imprintPage->ShowSkills() : ShowSkills();
}

void SkillScreen2::ShowSkills() {
  const auto skills = Store()->GetEquipSkillInfos();
  // Stops at the shorter list, so surplus skills are not shown and surplus items are left
  // untouched.
  for (size_t i = 0; i < std::min(skills.size(), control->skillItems.size()); i++)
    control->skillItems[i]->UpdateInfo(skills[i]);
  ShowCarousel();
}

void SkillScreen2::ShowCarousel() {
  for (size_t i = 0; i < carousel_.size(); i++) control->skillChooses[i]->UpdateSkill(carousel_[i]);
}

// Turns the carousel by one place so that the clicked skill comes to the middle; the middle itself
// has nowhere to go. Only carousel_ changes, and nothing is written to the store here.
void SkillScreen2::OnClickSkillChoose(SkillChoosePos position) {
  if (position == SkillChoosePos::SkillChoosePos_Mid) return;
  const bool isLeft = position == SkillChoosePos::SkillChoosePos_Left;
  auto& [middle, left, right] = carousel_;
  // The tuple holds copies, so no value is overwritten before it is read. From middle A, left B,
  // right C, a click on the left gives B, C, A, and one on the right gives C, A, B.
  std::tie(middle, left, right) = isLeft ? std::tuple(left, right, middle) : std::tuple(right, middle, left);
  for (auto& place : control->skillChooses) place->Clear();
  ShowCarousel();
  // The slide starts after the places have their new skills, so it moves the new pictures and not
  // the old ones.
  for (auto& place : control->skillChooses) place->TweenRight(isLeft);
}

void SkillScreen2::OnClickClose() {
  // The choice would outlive the screen, and the next opening would start on the imprint tab with
  // it.
  Chosen() = nullptr;
  OnClose();
}
SCREEN(SkillScreen2);
