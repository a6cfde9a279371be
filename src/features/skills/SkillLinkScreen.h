#pragma once
#include "lang/Lang.h"
#include "ui/ScreenBase.h"

class SoulCoreBagEquip;

// The screen on which skills are put into links.
class SkillLinkScreen : public ScreenBase {
 public:
  bool isChangeSkill = false;              // its tree is open for another style of the job
  int32 chosenLeaf = 0;                    // on the place whose sockets are in use
  Handle<SoulCoreBagEquip> soulCoreEquip;  // the cores for a socket

  void UpdateSoulCoreInfo() { NOT_SHOWN; }           // the details of the chosen socket's core
  void ShowSoulCoreDetail(bool show) { NOT_SHOWN; }  // the area that they stand in
  void ShowSoulCoreCost(bool show) { NOT_SHOWN; }

  void UpdateSkillHun() { NOT_SHOWN; }
  void OnClickCloseSkillBag() { NOT_SHOWN; }
  void RefreshSkillLeaf(int32 leaf) { NOT_SHOWN; }  // its details, and its level in the tree
  void RefreshSoulCores(int32 link, int32 place) { NOT_SHOWN; }
  void OnSoulCorePlaced() { NOT_SHOWN; }                  // closes the list of cores
  void OnSoulCoreRemoved(bool isMainSlot) { NOT_SHOWN; }  // and with it the details
  void OnClickCloseSkillDetail() { NOT_SHOWN; }
  void UpdateSkillLinkPanel() { NOT_SHOWN; }
  void UpdateSkillLinkRole() { NOT_SHOWN; }
  void RefreshSkillTree() { NOT_SHOWN; }
  void ShowCharacterButton(bool show) { NOT_SHOWN; }
};
