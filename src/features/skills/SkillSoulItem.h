#pragma once
#include <optional>

#include "engine/ui/Widgets.h"
#include "features/skills/SkillLinkSoulCoreItem.h"
#include "features/skills/talents/SkillLeaves.h"

// Whether the player chooses the skill of a place.
NAMED_ENUM(SkillPlaceType, normal, editable_normal, editable_awake);

enum class SkillPosState : int32 { islock, unlock };

// A place of a skill link with its sockets for soul cores. Its skill can be pulled onto another place of the link.
class SkillSoulItem final : public Component {
 public:
  int32 skillLinkID = 0, skillPosID = 1;  // position from 1
  SkillPlaceType skillType = SkillPlaceType::normal;
  int32 leafid = 0;  // 0: it is empty
  SkillPosState PosState = SkillPosState::unlock;
  Handle<SkillLinkSoulCoreItem> soulCoreMain, soulCoreFu1, soulCoreFu2;

  void RefeshSkill_UI(int32 leaf);
  void RefeshSkill_UI() { RefeshSkill_UI(leafid); }
  void RefeshSoulCore();
  void RefeshSkillHun_UI();                                   // tells of a skill that the last change has switched
  Handle<SkillLinkSoulCoreItem> GetSoulCoreByPos(int32 pos);  // 0 the main one; absent for others than 1 and 2
  void ShowChangeEffect(bool withSoulcore, bool show);

  void Awake() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  static inline Handle<SkillSoulItem> itemDrag;  // the one that is pulled

  void ShowFull();
  void ShowEmpty();
  void ShowLine();
  void ShowRedPoint();
  ShownLeaf SetCoulCoreAndData();  // marks a switched one
  bool CheckKIsChange() const;     // it took part in the last change of soul cores
  int32 PointKey() const { return skillPosID + skillLinkID * 1000; }
  void OnClickSkill();
  void OnPressSkill(Handle<SceneObject> btn, bool press);
  bool CanBeDragged() const;
  void BeginDrag();
  void Drop();
  bool IsBelow(const SkillSoulItem& dragged) const;  // and changes places with it

  Handle<Sprite> btnSkill, spSkill, nailiSlider, line, iconAddLock;
  Handle<SceneObject> lightObj, selectObj, redPoint, skillHunTipsPic;

  std::optional<Vector2> pressedAt_;  // pixels
  Handle<SceneObject> home_, goReplaceEff_;
};
