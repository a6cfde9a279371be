/*
 * Gathers the widgets of the skill link screen for SkillLinkScreen, which holds the behaviour; the
 * only method binds the fields to the layout by name.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// Declared by name only, so a file that uses their members has to include their own headers.
class SkillBagControl;
class SkillLeafDetail;
class SkillLinkSoulCoreItem;
class SkillSoulItem;
class SkillTreeControl;
class SoulCoreBagEquipControl;
class SoulCoreInfoControl;
class TopTreePanel;
class YokeItem;

class SkillLinkControl final : public UIControlBase {
 public:
  Handle<Toggle> btnSkillLink, btnSkillBag, btnTopTree;  // tabs: links, tree, talents
  Handle<SceneObject> btnSkillBagLock, btnTopTreeLock;
  Handle<SceneObject> spSkillLinkRedpoint, spSkillRedpoint, spTalentRedpoint;
  Handle<SceneObject> R_Top, LeftArea;

  Handle<SceneObject> skillLinkPanel, skillBagPanel;
  Handle<TopTreePanel> topTreePanel;
  // For jobs from 1006 on it is replaced once their tree has loaded, so it has to be checked
  // before use.
  Handle<SkillTreeControl> skillTreeControl;
  Handle<Panel> skillLinkArea, skillDragArea;              // skillDragArea: above all, for what is being dragged
  // The digit in each name is the id of the link.
  std::vector<Handle<SkillSoulItem>> link0, link1, link2;  // common, light weapon, heavy weapon
  Handle<Label> cd_1, cd_2, lbSoulCoreCost;
  Handle<Sprite> picRoleName, softWeaponSpr, HeavyWeaponSpr;

  Handle<SceneObject> SkillDetailArea, SkillDetailBG, SoulCoreDetailArea, SoulCoreDetailBG;
  Handle<SkillLeafDetail> LeafDetail;
  Handle<SoulCoreInfoControl> soulCoreInfoControl;
  // Index i mirrors the socket at position i of the chosen place.
  std::vector<Handle<SkillLinkSoulCoreItem>> placeSockets;  // beside it
  Handle<SoulCoreBagEquipControl> soulCoreBagEquipControl;
  Handle<SkillBagControl> bagControl;
  Handle<SceneObject> bagBG;

  Handle<SceneObject> yokeArea;
  // A fixed pool; those without a bond are hidden.
  std::vector<Handle<YokeItem>> yokeItems;
  Handle<Grid> yokeGrid, ActivityYokeGrid;

  // Indexed by SkillDrag::Kind.
  std::vector<Handle<SceneObject>> goSkilllinkReplaceEffs;  // templates: of a place, of a socket
  Handle<SceneObject> goSkillResetEff, soulSkillEff;        // soulSkillEff: template, marks a switched leaf
  Handle<Widget> lightSp;
  void Fields(FieldList& f) override;
};
