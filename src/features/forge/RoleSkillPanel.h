/*
 * Declares a read-only page of skills and soul cores, the two kinds of item on it, and the small
 * structs that travel between them. The panel fills an item with a struct, the item keeps it, and
 * a click passes the same struct on to the code that opens the details.
 */
#pragma once
#include <array>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "features/skills/talents/SkillLeafDetail.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"

struct SkillLinkInfo_;
struct SoulCoreInfo;

// A place in a skill link, and what a role has put there.
struct SkillInfoTemp {
  int32 linkId = 0, leafId = 0;  // leaf 0: it is empty
  int32 skillLevel = 0, graduate = 0;
  // Needed together with leafId to find the leaf's row.
  int32 jobId = 0, style = 0;
};

// A soul core at such a place.
struct SoulCoreInfoTemp {
  Shared<SoulCoreInfo> info;
  // Null stands for a place without a core: the item then shows an empty frame and ignores clicks.
  Ptr<Data::Soulcore> data;
  int32 link_id = 0, pos_id = 0, index = 0;  // place from 0
};

class SkillInfoItem final : public Component {
 public:
  void Init(const SkillInfoTemp& skill);
  void Fields(FieldList& f) override { f("btnSelect", btnSelect)("spSkillIcon", spSkillIcon)("spAdd", spAdd); }

 private:
  void OnClickSelect();
  Handle<SceneObject> btnSelect;
  Handle<Sprite> spSkillIcon, spAdd;
  SkillInfoTemp skill_;
};

class SoulCoreInfoItem final : public Component {
 public:
  void Init(const SoulCoreInfoTemp& core);
  void Fields(FieldList& f) override;

 private:
  void OnClickSelect();
  void OnCherishEffect(Handle<SceneObject> effect);
  Handle<TextureWidget> txIcon;
  Handle<Sprite> spQuality, spLine;
  // cherishEff isn't loaded with the prefab; it is set once the effect has been attached.
  Handle<SceneObject> btnSelect, cherishEff;
  Handle<Panel> clipPanel;
  SoulCoreInfoTemp core_;
};

// The skill links of a role with their soul cores, to look at.
class RoleSkillPanel final : public Component {
 public:
  void Init(Shared<Proto::CS::OtherRoleInfoRes> profile);
  void OnSkillSelect(const SkillInfoTemp& skill);
  void OnSoulCoreSelect(const SoulCoreInfoTemp& core);
  void Fields(FieldList& f) override;

 private:
  void UpdateSkills(const SkillLinkInfo_& links);
  void UpdateCds();
  void UpdateSoulCores(const SkillLinkInfo_& links);
  void CloseSkill();
  void CloseSoulCore();

  // The outer index is the link id, the inner one the place counted from 0.
  std::array<std::vector<Handle<SkillInfoItem>>, 3> skillLinkList;
  std::array<std::vector<Handle<SoulCoreInfoItem>>, 3> soulCoreLinkList;
  Handle<SkillLeafDetail> skillInfo;
  Handle<SoulCoreInfoControl> soulCoreInfoControl;
  Handle<SceneObject> btnCloseSkill, btnCloseSoulCore;
  Handle<Label> lbCd1, lbCd2, lbSoulCoreCost;
  Handle<Sprite> spJob;
  // Created in Init, so it isn't listed in Fields.
  Handle<SoulCoreBagInfo> soulCoreInfo_;
  // Read by the update and select methods, so Init assigns it first.
  Shared<Proto::CS::OtherRoleInfoRes> otherRoleInfo;
};
