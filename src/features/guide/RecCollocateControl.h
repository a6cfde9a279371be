/*
 * Holds the widgets of the page of recommended builds and the cells that it repeats. Each class
 * lists its widgets in Fields, after those of UIControlBase, and RecCollocateScreen fills them,
 * through Refresh or directly. A skill cell and a core cell remember what they were last given,
 * because a click on them opens the details of just that. RecCollocateControl has no behaviour of
 * its own: the screen binds its buttons and sets its texts.
 */
#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "engine/video/VideoPlayer.h"
#include "features/items/ItemShowDetails.h"
#include "ui/UIControlBase.h"

// Worn, owned but not worn, or missing. Only isEquip shows the tag for wearing, and a core that is
// notHave is drawn dark.
enum class RCSoulOrEquipState : int32 { isEquip = 1, isHave, notHave };

class RCSkillItem final : public UIControlBase {
 public:
  Handle<SceneObject> btn;
  Handle<Sprite> icon, spBg, spZhong;
  Handle<Label> nameLb;
  int32 dataid = 0;  // skill leaf
  // Keeps the id for the click and darkens the cell unless the skill is on the hero.
  void Refresh(int32 dataid, int32 roleid, int32 job, bool onBody);
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btn", btn)("icon", icon)("nameLb", nameLb)("spBg", spBg)("spZhong", spZhong);
  }

 private:
  void OnClick(Handle<SceneObject>);
};

class RCSoulitem final : public UIControlBase {
 public:
  Handle<TextureWidget> spSoulCoreIcon;
  Handle<Sprite> spQualityBg, line;
  // Hides the enumerator of the same name inside this class, so Refresh has to write
  // RCSoulOrEquipState::isEquip in full.
  Handle<SceneObject> isEquip;
  // The row of the core on show; a click looks for his own cores with this very row.
  Ptr<Data::Soulcore> sData;
  void Refresh(int32 dataid, RCSoulOrEquipState state);
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spSoulCoreIcon", spSoulCoreIcon)("spQualityBg", spQualityBg)("line", line)("isEquip", isEquip);
  }

 private:
  void OnClick(Handle<SceneObject>);
  ItemShowDetails details_;
};

// A skill with the soul core for it.
class RCSkillSoulItem final : public UIControlBase {
 public:
  Handle<RCSkillItem> skillItem;
  Handle<RCSoulitem> soulitem;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("skillItem", skillItem)("soulitem", soulitem);
  }
};

class CenterWeaponItem final : public UIControlBase {
 public:
  Handle<Label> name_, lbHurtType;
  Handle<SceneObject> equipParent;
  // hurtType is a finished text, the same for every weapon of a build.
  void Refresh(int32 dataid, const std::string& hurtType, RCSoulOrEquipState state);
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("name_", name_)("lbHurtType", lbHurtType)("equipParent", equipParent);
  }
};

class RecCollocateControl final : public UIControlBase {
 public:
  std::vector<Handle<SceneObject>> btns;  // one for each build, with its name and a word about it
  std::vector<Handle<Label>> btnNames, btnNameDis, btnNameAssistants, btnNameAssistantDis;
  std::vector<Handle<SceneObject>> configRedPoints;
  Handle<Label> lbWeapon, lbHurtType, lbSkill, lbEquip, desTitle, desCon, awardPro;
  Handle<SceneObject> equipParent, xialaBtn, moveBg, RightAreaSV, redPoin;
  Handle<Grid> gridWeapon, skillGrid, equipGrid;
  Handle<CenterWeaponItem> centerWeaponItem;  // to copy from
  std::vector<Handle<RCSkillSoulItem>> rCSkillSoulItems;
  Handle<Slider> scrollBar;
  Handle<VideoPlayer> phoneMovie;
  Handle<TextureWidget> move;
  Handle<Sprite> moveBg_kuang, awardSp;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // The screen reads entries 0 to 2 of the buttons and their labels with at(), so each of these
    // lists needs three.
    f("btns", btns, 3)("btnNames", btnNames, 3)("btnNameDis", btnNameDis, 3)("btnNameAssistants", btnNameAssistants, 3);
    f("btnNameAssistantDis", btnNameAssistantDis, 3)("configRedPoints", configRedPoints, 3)("lbWeapon", lbWeapon);
    f("lbHurtType", lbHurtType)("equipParent", equipParent)("xialaBtn", xialaBtn)("gridWeapon", gridWeapon);
    f("centerWeaponItem", centerWeaponItem)("lbSkill", lbSkill)("rCSkillSoulItems", rCSkillSoulItems, 6);
    // scrollBar and, below, phoneMovie may be absent: the screen tests both before it uses them.
    f("skillGrid", skillGrid)("lbEquip", lbEquip)("equipGrid", equipGrid)("scrollBar", scrollBar, Optional);
    f("desTitle", desTitle)("desCon", desCon)("phoneMovie", phoneMovie, Optional)("move", move);
    f("moveBg_kuang", moveBg_kuang)("moveBg", moveBg)("RightAreaSV", RightAreaSV)("awardPro", awardPro);
    f("awardSp", awardSp)("redPoin", redPoin);
  }
};
