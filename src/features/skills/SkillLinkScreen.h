#pragma once
#include <array>

#include "battle/flow/Pauses.h"
#include "ui/Screen.h"

class SkillBagItem;
class SkillLeafRootItem;
class SkillLinkControl;
class SkillSoulItem;
class SkillTreeScreen;
class SoulCoreBagEquip;
class SoulCoreBagInfo;
class Sprite;
enum class SkillLinkScreenPanelType : int32 { SkillLink, SkillTree, TopTree };

// Skills in their links with the soul cores on them, the skill tree, and talents.
class SkillLinkScreen final : public Screen<SkillLinkControl> {
 public:
  SkillLinkScreen();
  static inline SkillLinkScreenPanelType sPanelType{};  // the view that shows

  void BtnTopTreeClick();  // to the talents

  Handle<SkillTreeScreen> treeScreen;                              // absent until its layout has come
  Handle<SoulCoreBagEquip> soulCoreEquip;                          // the cores for a socket
  Handle<SoulCoreBagInfo> mSoulCoreInfo;                           // the core of a socket
  Handle<SkillSoulItem> skillSoul;                                 // the chosen place
  std::array<std::vector<Handle<SkillBagItem>>, 3> skillBagItems;  // by the type of skill
  int32 ChosenLeaf() const;                                        // on the chosen place, or 0

  Handle<SkillSoulItem> GetSkillSoulItemBylinkposID(int32 link, int32 position) const;
  Handle<SkillLeafRootItem> GetSkillLeafRootItemByID(int32 leaf) const;

  // ---- After a change
  void UpdateSkillLinkPanel();  // everything
  void UpdateSkillHun();        // tells of skills that a soul core has switched
  void UpdateSkillLinkRole();   // the pictures of the job
  void UpdateSkillTree();
  void RefreshYoke();                 // bonds of the soul cores on skills
  void RefreshSkillLeaf(int32 leaf);  // its details, and its level in the tree
  void UpdateSoulCoreInfo();          // the details of the chosen socket's core
  void RefreshSoulCores(int32 link, int32 position);
  void OnSoulCorePlaced();                  // closes the list of cores
  void OnSoulCoreRemoved(bool isMainSlot);  // and with it the details
  void LeaveChangeSkill();                  // if a leaf was being chosen for a place
  void ShowCharacterButton(bool show);

  // ---- Details above the links
  void OpenLeafDetail(Handle<SkillSoulItem> soulItem);
  void OpenSoulCoreInfo(int32 socket, Handle<SkillSoulItem> soulItem);
  void ShowSocketsOfPlace();  // beside those details
  void ShowSoulCoreDetail(bool show);
  void ShowSoulCoreCost(bool show);
  void WriteSoulCoreCost();
  void OnClickCloseSkillDetail(Handle<SceneObject> btn = nullptr);  // absent: no player did
  void OnClickCloseSoulCoreDetail(Handle<SceneObject> btn = nullptr);
  void OnClickCloseSkillBag(Handle<SceneObject> btn = nullptr);

  // ---- Skills for a place
  void ShowSkillBagPanel(int32 leaf, bool isChangeSkill);  // in the tree, at that leaf; -1: at none
  void UpdataSkillBagPanel(Handle<SkillSoulItem> soulItem);

  // Pictures of a job, by its own id and the style of it.
  static void SetJobRoleSprite(Handle<Sprite> picRole, int32 onlyJobId, int32 style);
  static void SetJobNameSprite(Handle<Sprite> picRoleName, int32 onlyJobId, int32 style);
  static void SetJobWeaponSprite(Handle<Sprite> sprite, int32 style, bool isLeft);  // of the role's job

  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;

 private:
  Held<PauseBattleAlone> battle_;  // in the middle of one
  void SetUpTree();
  void InitSkillTreeScreen();
  void BindTabs();
  void PushTitle();
  void ShowPanel(SkillLinkScreenPanelType type);
  void OnClickSkillLink();
  void OnClickSkillBag();
  void onClickCloseChangeSkill();
  void ShowBag(size_t type);
  void RefreshSkillLeafItems();
  void MsgUpdateRedPoint();
  void SetComponentForPCVersion();
};
