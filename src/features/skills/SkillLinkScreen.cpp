/*
 * Runs a screen of three tabs, for skill links, skill tree and talents, with panels for leaf
 * details, soul cores and the list of skills opening over them. Links, levels and cores are read
 * from Store() at each refresh rather than kept. Two fields tie the methods together: sPanelType
 * is the tab in front, and skillSoul is the place being worked on, which may be null. Jobs from
 * 1006 on load their tree after the screen has opened, so until then treeScreen is absent and the
 * methods that use the tree have to check for it.
 */
#include "features/skills/SkillLinkScreen.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_yoke.pb.h"
#include "features/chapters/results/PickDropItemPanel.h"
#include "features/guide/GuideTypes.h"
#include "features/skills/SkillBagItem.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillSoulItem.h"
#include "features/skills/YokeItem.h"
#include "features/skills/talents/SkillBranchControl.h"
#include "features/skills/talents/SkillLeafDetail.h"
#include "features/skills/talents/SkillLeafRootItem.h"
#include "features/skills/talents/SkillTreeControl.h"
#include "features/skills/talents/SkillTreeScreen.h"
#include "features/skills/talents/TopTreePanel.h"
#include "features/soulcores/bag/SoulCoreBagEquip.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/Guild.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/FitScreen.h"

class COGQuickDetailScreen;
using Type = SkillLinkScreenPanelType;

namespace {

void Play(UISoundID sound) { SoundManager::PlayUISound(sound); }

// The sound is that of a player who closes something.
void Close(Handle<SceneObject> area, Handle<SceneObject> btn) {
  // Calls from code, such as the one in OnSoulCorePlaced, bring no button and stay silent.
  if (btn) Play(UISoundID::BtnBack);
  Show(area, false);
}

}  // namespace

void SkillLinkControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnSkillLink", btnSkillLink)("btnSkillBag", btnSkillBag)("btnTopTree", btnTopTree);
  f("btnSkillBagLock", btnSkillBagLock)("btnTopTreeLock", btnTopTreeLock)("spSkillLinkRedpoint", spSkillLinkRedpoint);
  f("spSkillRedpoint", spSkillRedpoint)("spTalentRedpoint", spTalentRedpoint)("R_Top", R_Top)("LeftArea", LeftArea);
  f("skillLinkPanel", skillLinkPanel)("skillBagPanel", skillBagPanel)("topTreePanel", topTreePanel);
  f("skillTreeControl", skillTreeControl)("skillLinkArea", skillLinkArea)("skillDragArea", skillDragArea);
  f("link0", link0)("link1", link1)("link2", link2)("cd_1", cd_1)("cd_2", cd_2)("lbSoulCoreCost", lbSoulCoreCost);
  f("picRoleName", picRoleName)("softWeaponSpr", softWeaponSpr)("HeavyWeaponSpr", HeavyWeaponSpr);
  f("SkillDetailArea", SkillDetailArea)("SkillDetailBG", SkillDetailBG)("SoulCoreDetailArea", SoulCoreDetailArea);
  f("placeSockets", placeSockets, 3)("SoulCoreDetailBG", SoulCoreDetailBG)("LeafDetail", LeafDetail)(
      "soulCoreInfoControl", soulCoreInfoControl);
  f("soulCoreBagEquipControl", soulCoreBagEquipControl)("bagControl", bagControl)("bagBG", bagBG);
  f("yokeArea", yokeArea)("yokeItems", yokeItems)("yokeGrid", yokeGrid)("ActivityYokeGrid", ActivityYokeGrid);
  f("goSkilllinkReplaceEffs", goSkilllinkReplaceEffs)("goSkillResetEff", goSkillResetEff)("soulSkillEff", soulSkillEff);
  f("lightSp", lightSp);
}

// ---- Opening and closing

SkillLinkScreen::SkillLinkScreen() : battle_(static_cast<bool>(GameUIRoots::Get<FightUICommonPanel>())) {}

void SkillLinkScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  // Has to be set before SetUpTree, because InitSkillTreeScreen reads it to decide whether the
  // links are shown.
  sPanelType = Type::SkillLink;
  // The logic is a component on the widget's own object, so hiding soulCoreEquip hides the whole
  // bag. It is set up once here and waits hidden until it is wanted.
  soulCoreEquip = c.soulCoreBagEquipControl->Add<SoulCoreBagEquip>();
  soulCoreEquip->mControl = c.soulCoreBagEquipControl;
  soulCoreEquip->SetUpSoulCoreBag();
  Show(soulCoreEquip, false);
  mSoulCoreInfo = c.soulCoreInfoControl->Add<SoulCoreBagInfo>();
  mSoulCoreInfo->mControl = c.soulCoreInfoControl;
  BindTabs();
  BindClick(c.SkillDetailBG, On<&SkillLinkScreen::OnClickCloseSkillDetail>(this));
  BindClick(c.SoulCoreDetailBG, On<&SkillLinkScreen::OnClickCloseSoulCoreDetail>(this));
  BindClick(c.bagBG, On<&SkillLinkScreen::OnClickCloseSkillBag>(this));
  size_t type = 0;
  // Each handler keeps its own copy of the counter, giving 0, 1 and 2. The order must match that
  // of the grids in ShowBag and the skill_type of the rows.
  for (auto& toggle : {c.bagControl->normalToggle, c.bagControl->awakeToggle, c.bagControl->awake2Toggle})
    BindClick(toggle, {this, [this, type = type++] { ShowBag(type); }});
  SetUpTree();
  UpdateSkillLinkRole();

  if (Store()->isLimitState) {
    // The parent is hidden rather than the toggle, so whatever stands beside it goes too.
    Show(c.btnSkillLink->object->Parent(), false);
    Show(mPanelRoot, false);
  } else {
    PushTitle();
  }
  Show(c.R_Top, !Store()->isLimitState);
  Listen(MsgConst::Msg_UpdateMaincityRedPoint, On<&SkillLinkScreen::MsgUpdateRedPoint>(this));
  // These go straight to the talents panel whichever tab is in front, so it is also told of
  // changes while it is hidden.
  Listen(UIMsg::CheckTopTreeChange, On<&TopTreePanel::RefreshCheckTopTree>(c.topTreePanel.Get()));
  Listen(UIMsg::UpgradeTopTree, On<&TopTreePanel::UpgradeTopTree>(c.topTreePanel.Get()));
  Listen(UIMsg::Refresh_Currency, On<&TopTreePanel::UpgradeTopTree>(c.topTreePanel.Get()));   // more points, or fewer
  Listen(MsgConst::Msg_ServerRoleInfoChange, On<&SkillLinkScreen::WriteSoulCoreCost>(this));  // each level bears more
  Listen(UIMsg::RefreshTopTreeHome, On<&TopTreePanel::RefreshTopTreeHome>(c.topTreePanel.Get()));
  // The listener hears only of later changes, so the present state is read once here.
  MsgUpdateRedPoint();
  if (!GameUIRoots::GetUI(ScreenRow::Of<COGQuickDetailScreen>().name))
    Store()->TriggerGuideEvent(GuideStartType::GuideStartType_OpenSkillPanel, "");
  QevCollectClient::SceneDuration(SceneDurationQevType::UISkill);
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::SkillLinkScreen, "", "");
  SetComponentForPCVersion();
}

void SkillLinkScreen::InitLanguage() {
  auto& bag = *control->bagControl;
  // The digits of the keys are not those of the tabs: the second tab takes uiCommonClass_2 and the
  // third takes uiCommonClass_1. Each tab has two labels, and both get the same text.
  const std::pair<Handle<Label>, const char*> captions[] = {
      {bag.lbJobToggle0_1, "uiCommonClass_0"}, {bag.lbJobToggle0_2, "uiCommonClass_0"},
      {bag.lbJobToggle1_1, "uiCommonClass_2"}, {bag.lbJobToggle1_2, "uiCommonClass_2"},
      {bag.lbJobToggle2_1, "uiCommonClass_1"}, {bag.lbJobToggle2_2, "uiCommonClass_1"}};
  for (auto& [label, key] : captions) SetTxt(label, GetUIText(key));
}

// A band of light down the middle of any display.
void SkillLinkScreen::SetComponentForPCVersion() {
  constexpr int32 kHalf = 272;
  // The sides are tied to the centre and the other two edges to those of the full-screen widget.
  // The band is therefore 544 wide on any display: at a width of 1920 it runs from 688 to 1232.
  Tie(control->lightSp, control->fitFullScreenWidget->object, {0.5f, -kHalf}, {0.5f, kHalf}, {0, 0}, {1, 0});
}

void SkillLinkScreen::OnClose() {
  // A repeated call, or one without controls, goes to the base alone, so that the steps below are
  // not done twice.
  if (IsClosed() || !control) return ScreenBase::OnClose();
  if (!Store()->isLimitState) Guard("attributes of the role", [] { Store()->UpdateRoleAttrs(); });
  battle_ = false;
  if (auto drops = GameUIRoots::Get<PickDropItemPanel>()) drops->HideEff(true);
  // The links may have changed while this screen was open, so a fight panel that is present has to
  // draw them again.
  if (auto fight = GameUIRoots::Get<FightUICommonPanel>(); fight && AppGlobal::m_MainPlayer)
    fight->RefreshSkilllinkInfo();
  QevCollectClient::SceneDuration(SceneDurationQevType::Camp);
  ScreenBase::OnClose();
  RedPointManager::Instance()->CheckRcConfig_RedPoint();
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::CampStroll, "", "");
}

// ---- The skill tree: jobs after the first family have layouts of their own

void SkillLinkScreen::SetUpTree() {
  const int32 job = Store()->OnlyJobId();
  // These jobs use the tree that the layout already contains, so it is ready at once.
  if (job < 1006) return InitSkillTreeScreen();
  // The tree of the layout must be gone before another is attached. Destroying it at once, rather
  // than at the end of the frame, keeps the two from existing side by side.
  TransformExtension::DestroyImmediateAllChild(control->skillBagPanel);
  // Fills the links now instead of leaving them waiting for the prefab. InitSkillTreeScreen does
  // it again when there are leaves to refresh as well.
  UpdateSkillLinkPanel();
  auto take = [this](Handle<SceneObject> tree) {
    // The panels of the loaded tree are raised by this screen's depth, to be sorted together with
    // the rest of it.
    GameUIRoots::AddPanelsDepth(tree, GameUIRoots::GetFixedLayoutDepth(GetScreenDepth()));
    control->skillTreeControl = tree->Get<SkillTreeControl>();
    InitSkillTreeScreen();
  };
  // Jobs 1006 to 1008 share one layout, and those from 1009 on share the other.
  AttachAsset(job <= 1008 ? "Prefab/UI/$SkillLinkScreen/SkillTreeScreen3.prefab"
                          : "Prefab/UI/$SkillLinkScreen/SkillTreeScreen4.prefab",
              control->skillBagPanel, {control, take});
}

void SkillLinkScreen::InitSkillTreeScreen() {
  treeScreen = control->skillTreeControl->Add<SkillTreeScreen>();
  treeScreen->mControl = control->skillTreeControl;
  treeScreen->SetUp();
  // Repeated for the leaves, which take their marks and cores from the links and did not exist
  // before.
  UpdateSkillLinkPanel();
  // The player may have gone to another tab while the tree was loading, and the links must not
  // appear over it.
  if (sPanelType == Type::SkillLink) Show(control->skillLinkPanel, true);
}

void SkillLinkScreen::UpdateSkillTree() {
  if (treeScreen) treeScreen->UpdateSkillTree();
}
void SkillLinkScreen::ShowCharacterButton(bool show) {
  if (treeScreen) Show(treeScreen->mControl->characterBtn, show);
}
void SkillLinkScreen::LeaveChangeSkill() {
  // The flag is cleared before the title's close is invoked, so if that leads back here, the
  // second call finds false and does nothing.
  if (treeScreen && std::exchange(treeScreen->isChangeSkill, false)) TittleBar::InvokebtnClose();
}

// ---- Tabs

void SkillLinkScreen::BindTabs() {
  auto& c = *control;
  auto tables = DataManager::Instance();
  BindClick(c.btnSkillLink, On<&SkillLinkScreen::OnClickSkillLink>(this));
  BindClick(c.btnSkillBag, On<&SkillLinkScreen::OnClickSkillBag>(this));
  BindClick(c.btnTopTree, On<&SkillLinkScreen::BtnTopTreeClick>(this));

  enum Shown { Open, Locked, LockedWithReason };  // of a closed function
  // An open function skips the table. For a closed one the number is read as this enum: 1 shows
  // the lock, 2 shows a lock that explains itself when clicked, and a number outside 0 to 2 hides
  // both the tab and the lock.
  const int32 shown =
      tables->IsFunctionOpen(FunctionType::SkillTree) ? Open : tables->GetFunctionShow(FunctionType::SkillTree);
  Show(c.btnSkillBag, shown == Open);
  Show(c.btnSkillBagLock, shown == Locked || shown == LockedWithReason);
  if (shown == LockedWithReason)
    BindClick(c.btnSkillBagLock, [](auto) {
      ExFunctionOpen::CheckFunctionOpen(FunctionType::SkillTree, GetUIText("UIUnlockTips_SkillBag"), true);
    });

  const bool hasTalents = tables->IsFunctionOpen(FunctionType::TopTalent);
  // Here the tab and its lock exclude each other, so one of them is always shown.
  Show(c.btnTopTree, hasTalents);
  Show(c.btnTopTreeLock, !hasTalents);
  BindClick(c.btnTopTreeLock, [](auto) {
    Play(UISoundID::NoClick);
    Tip("UISkillDetail_FunOpen");
  });
}

void SkillLinkScreen::PushTitle() {
  TittleBar::ShowTittle(true, On<&SkillLinkScreen::GoBack>(this), GetUIText("UISkillScreen_SkillTree"), false, 1000, 3);
}

void SkillLinkScreen::ShowPanel(Type type) {
  // Compares with the tab being left, so this has to come before sPanelType is overwritten.
  if (sPanelType == Type::TopTree && type != Type::TopTree) {  // talents have given the title their name
    TittleBar::PopCloseNoClick();
    PushTitle();
  }
  sPanelType = type;
  Show(control->skillLinkPanel, type == Type::SkillLink);
  Show(control->skillBagPanel, type == Type::SkillTree);
  control->topTreePanel->SetActive(type == Type::TopTree);
}

void SkillLinkScreen::OnClickSkillLink() {
  // A click on the tab already in front does nothing, and the title is not written again. The
  // other two tabs do the same.
  if (sPanelType == Type::SkillLink) return;
  Click();
  ShowPanel(Type::SkillLink);
  TittleBar::ShowTittle(GetUIText("UISkillScreen_SkillTree"), false);
}
void SkillLinkScreen::OnClickSkillBag() {
  if (sPanelType == Type::SkillTree) return;
  Click();
  ShowPanel(Type::SkillTree);
  UpdateSkillTree();
  // Has to follow ShowPanel: on leaving the talents that pushes the caption of the links, which
  // would otherwise replace this one.
  TittleBar::ShowTittle(GetUIText("UISkillLink_Title"), true);
}
void SkillLinkScreen::BtnTopTreeClick() {
  if (sPanelType == Type::TopTree) return;
  Click();
  // If the tab is opened by code instead of a click, this is what marks its toggle as chosen.
  control->btnTopTree->SetValue(true);
  control->topTreePanel->RefreshUI();
  ShowPanel(Type::TopTree);
  TittleBar::ShowTittleTalent(GetUIText("uiToptree_BtnTopTree"));
}

void SkillLinkScreen::MsgUpdateRedPoint() {
  auto& skills = RedPointManager::Instance()->SkillRedPointState();
  // The numbers are bits joined into a mask: 1 | 4 | 8 is 13, and 2 | 4 is 6. Bit 4 is in both, so
  // the links and the tree both ask about it. The mark on the links also depends on the soul
  // cores, which have bits of their own.
  Show(control->spSkillLinkRedpoint,
       skills.CheckNeedShow(1 | 4 | 8) ||
           RedPointManager::Instance()->SoulCoreRedPointState().CheckNeedShow(4 | 8 | 16));
  Show(control->spSkillRedpoint, skills.CheckNeedShow(2 | 4));
  Show(control->spTalentRedpoint, RedPointManager::Instance()->TalentTree());
}

// ---- Choosing a leaf in the tree

void SkillLinkScreen::ShowSkillBagPanel(int32 leaf, bool isChangeSkill) {
  // Comes before the title is set below, since leaving the talents pushes the general title, whose
  // way back is GoBack. The title for choosing has to end up on top, with onClickCloseChangeSkill
  // as its way back.
  ShowPanel(Type::SkillTree);
  UpdateSkillTree();
  if (treeScreen) treeScreen->EnterChangeSkill(leaf, isChangeSkill);
  // Shown again by onClickCloseChangeSkill, the way out that the title is given next.
  Show(control->LeftArea, false);
  TittleBar::ShowTittle(true, On<&SkillLinkScreen::onClickCloseChangeSkill>(this), GetUIText("UISkillLink_Title"), true,
                        1000, 3);
}
void SkillLinkScreen::onClickCloseChangeSkill() {
  if (sPanelType == Type::SkillLink) return;
  Click();
  Show(control->LeftArea, true);
  ShowPanel(Type::SkillLink);
}

// ---- The links

Handle<SkillSoulItem> SkillLinkScreen::GetSkillSoulItemBylinkposID(int32 link, int32 position) const {
  const std::vector<Handle<SkillSoulItem>>* links[] = {&control->link0, &control->link1, &control->link2};
  // Places are matched by skillPosID and not by index, so their order in the layout is free. The
  // result is null for a link outside 0 to 2 and for an unknown position, and callers have to
  // check it.
  if (link < 0 || link > 2) return nullptr;
  for (auto& place : *links[link])
    if (place->skillPosID == position) return place;
  return nullptr;
}

Handle<SkillLeafRootItem> SkillLinkScreen::GetSkillLeafRootItemByID(int32 leaf) const {
  // Before the tree has loaded there are no leaves to search, and the answer is the same as for an
  // unknown leaf.
  if (!control->skillTreeControl) return nullptr;
  for (auto& branch : control->skillTreeControl->BranchList)
    for (auto& item : branch->leafs)
      if (item->DataId() == leaf) return item;
  return nullptr;
}

// 0 stands both for no chosen place and for a chosen place that is empty.
int32 SkillLinkScreen::ChosenLeaf() const { return skillSoul ? skillSoul->leafid : 0; }

void SkillLinkScreen::UpdateSkillLinkPanel() {
  auto& c = *control;
  auto showCd = [](Handle<Label> label, int32 link) {
    char text[32];
    // Milliseconds become seconds with one decimal: 12340 is written as "12.3s".
    std::snprintf(text, sizeof text, "%.1fs", static_cast<double>(Store()->GetSkillLinkCD(link)) / 1000);
    label->SetText(text);
  };
  for (auto& [link, places] : Store()->SkillLinkDic()) {
    for (auto& [position, leaf] : places)
      if (auto place = GetSkillSoulItemBylinkposID(link, position)) place->RefeshSkill_UI(leaf);
    // Links 1 and 2 have a label for their total cool-down; the common link has none.
    if (link == 1) showCd(c.cd_1, link);
    if (link == 2) showCd(c.cd_2, link);
  }
  // Goes through the places of the layout, so common places are refreshed even if SkillLinkDic has
  // no entry for them.
  for (auto& place : c.link0) place->RefeshSkill_UI();
  // Has to follow the places, because each leaf takes its core from the main socket of the place
  // that holds it.
  RefreshSkillLeafItems();
  ShowSoulCoreCost(true);
  WriteSoulCoreCost();
  RefreshYoke();
}

void SkillLinkScreen::WriteSoulCoreCost() {
  // The bracketed part is a colour code that holds from the slash onwards: 12 of 40 is written as
  // "12[C4A569]/40", with only the 12 in the label's own colour.
  control->lbSoulCoreCost->SetText(std::to_string(Store()->SoulCoresCost) + "[C4A569]/" +
                                   std::to_string(Store()->SoulCoresCostMax()));
}

void SkillLinkScreen::RefreshSkillLeafItems() {
  if (!control->skillTreeControl) return;
  for (auto& branch : control->skillTreeControl->BranchList)
    for (auto& item : branch->leafs) {
      const SkillPos at = Store()->GetSkillPosByLeafid(item->DataId());
      auto place = GetSkillSoulItemBylinkposID(at.linkid, at.posid);
      item->SetIsLoading(Store()->GetSkillisEquipByLeafid(item->DataId()));
      // A leaf without a place in the links gets null, so that it does not keep the core of a
      // place it has left.
      item->SetSoulCoreInfo(place ? place->soulCoreMain->coreInfo() : nullptr);
      // Leaves without a row and those shared by every style skip the full redraw; their mark and
      // core have been set above all the same.
      if (auto row = item->data(); row && row->job_sign() != kEveryStyle) item->UpdateUI();
    }
}

// Visits the same places as UpdateSkillLinkPanel but leaves the cool-downs, the tree and the bonds
// alone.
void SkillLinkScreen::UpdateSkillHun() {
  for (auto& [link, places] : Store()->SkillLinkDic())
    for (auto& [position, leaf] : places)
      if (auto place = GetSkillSoulItemBylinkposID(link, position)) place->RefeshSkillHun_UI();
}

void SkillLinkScreen::RefreshSoulCores(int32 link, int32 position) {
  auto place = GetSkillSoulItemBylinkposID(link, position);
  if (!place) return;
  place->RefeshSoulCore();
  // The effect plays on the main socket, since the arguments name the place and not the socket
  // that changed.
  place->soulCoreMain->ShowChangeEffect(true);
}

void SkillLinkScreen::OnSoulCorePlaced() {
  soulCoreEquip->OnClickClose(nullptr);
  OnClickCloseSkillDetail();
}
void SkillLinkScreen::OnSoulCoreRemoved(bool isMainSlot) {
  // The sockets must be up to date first, because UpdateSoulCoreInfo asks them which core is left.
  if (skillSoul) skillSoul->RefeshSoulCore();
  // Taking out the main core closes the details. After another socket has been emptied,
  // UpdateSoulCoreInfo falls back to the main core and goes on showing that.
  isMainSlot ? ShowSoulCoreDetail(false) : UpdateSoulCoreInfo();
}

// Those in force come first. The last of each group has no line to a next one.
void SkillLinkScreen::RefreshYoke() {
  auto& c = *control;
  // In the limited state the area appears only if there are bonds to show.
  const bool isOpen = DataManager::Instance()->IsFunctionOpen(FunctionType::SoulCore) &&
                      (!Store()->isLimitState || !Store()->YokeList.empty());  // nor do they form new bonds
  Show(c.yokeArea, isOpen);
  if (!isOpen) return;
  Show(c.yokeArea->Find("hint"), !Store()->isLimitState);  // how to place cores
  std::vector<Handle<YokeItem>> groups[2];
  // Item i shows bond i of YokeList. Items left over are hidden, and bonds beyond the number of
  // items are not shown.
  for (size_t i = 0; i < c.yokeItems.size(); i++) {
    auto& item = c.yokeItems[i];
    const bool isUsed = i < Store()->YokeList.size();
    Show(item, isUsed);
    if (!isUsed) continue;
    item->Init(static_cast<int32>(i));
    // The id is read when the click comes, so an item that has been given another bond since then
    // opens the new one.
    BindClick(item, {this, [this, item] { soulCoreEquip->mSoulCoreBagInfo->OnClickYokeItem(item->Yoke()->id()); }});
    groups[item->isActivity ? 0 : 1].push_back(item);
  }
  // Moving each item to the end in turn sorts the siblings: three bonds of which the second is not
  // in force end up as first, third, second. Both groups share one grid, and the order inside a
  // group is kept.
  for (auto& group : groups) {
    for (auto& item : group) {
      item->object->SetParent(c.ActivityYokeGrid->object, false);
      item->object->SetAsLastSibling();
    }
    if (!group.empty()) group.back()->SetLineActivity(false);
  }
  c.yokeGrid->Reposition();
  c.ActivityYokeGrid->Reposition();
}

// ---- Details

void SkillLinkScreen::OpenLeafDetail(Handle<SkillSoulItem> soulItem) {
  // Kept for what follows, such as OnSoulCoreRemoved, which refreshes this place without being
  // told which one it is.
  skillSoul = soulItem;
  Show(control->SkillDetailArea, true);
  auto core = soulItem->soulCoreMain->coreInfo();
  // Without a core, both its id and its star level go in as 0.
  control->LeafDetail->UpdateInfo(soulItem->leafid, 0, true, core ? core->DataId : 0, true, core ? core->StarLv : 0);
}

void SkillLinkScreen::RefreshSkillLeaf(int32 leaf) {
  // The tree has a detail panel of its own, separate from LeafDetail, which belongs to the links.
  if (treeScreen) treeScreen->mControl->Detail->UpdateInfo(leaf, 0, false, 0, true, 0);
  if (auto item = GetSkillLeafRootItemByID(leaf)) item->UpdateLevel();
}

void SkillLinkScreen::OpenSoulCoreInfo(int32 socket, Handle<SkillSoulItem> soulItem) {
  skillSoul = soulItem;
  Show(control->SoulCoreDetailArea, true);
  // An empty socket has no core, and then the panel is given null. The area is opened all the
  // same.
  auto place = soulItem->GetSoulCoreByPos(socket)->soulcoreInfo;
  mSoulCoreInfo->UpdateSoulCoreInfo(place ? Store()->GetSoulCoreBagItemVoById(place->id) : nullptr,
                                    SoulCorepBagPanelType::SkillLinkSoulcore);
  ShowSocketsOfPlace();
}

void SkillLinkScreen::ShowSocketsOfPlace() {
  // Needs a chosen place, so callers set or check skillSoul first. The widgets must be in the
  // order of the socket positions, starting at 0.
  for (int32 i = 0; auto& socket : control->placeSockets) socket->StandFor(*skillSoul->GetSoulCoreByPos(i++));
}

void SkillLinkScreen::UpdateSoulCoreInfo() {
  // A reference to the shared selection: when the next line falls back to the main socket,
  // everything else that reads s_SelectBagItem sees that too.
  auto& socket = SkillLinkSoulCoreItem::s_SelectBagItem;
  // A selected socket that still holds a core is kept. If it is empty or missing, the main socket
  // of the chosen place stands in, and if that has no core either, the details are closed.
  if (skillSoul && !(socket && socket->coreInfo())) socket = skillSoul->soulCoreMain;
  auto core = socket ? socket->coreInfo() : nullptr;
  if (!core) return ShowSoulCoreDetail(false);
  ShowSoulCoreDetail(true);
  if (skillSoul) ShowSocketsOfPlace();
  mSoulCoreInfo->UpdateSoulCoreInfo(Store()->GetSoulCoreBagItemVoById(core->Id),
                                    SoulCorepBagPanelType::SkillLinkSoulcore);
}

void SkillLinkScreen::ShowSoulCoreDetail(bool show) { Show(control->SoulCoreDetailArea, show); }
void SkillLinkScreen::ShowSoulCoreCost(bool show) { Show(control->lbSoulCoreCost, show); }
void SkillLinkScreen::OnClickCloseSkillDetail(Handle<SceneObject> btn) { Close(control->SkillDetailArea, btn); }
void SkillLinkScreen::OnClickCloseSoulCoreDetail(Handle<SceneObject> btn) { Close(control->SoulCoreDetailArea, btn); }
void SkillLinkScreen::OnClickCloseSkillBag(Handle<SceneObject> btn) {
  Close(control->bagControl->object, btn);
  // With the list closed no place is chosen: ChosenLeaf gives 0, and UpdataSkillBagPanel does
  // nothing until it is handed a place.
  skillSoul = nullptr;
}

// ---- The list of skills for a place

void SkillLinkScreen::UpdataSkillBagPanel(Handle<SkillSoulItem> soulItem) {
  // Null asks for the list to be rebuilt for the place chosen before.
  if (soulItem) skillSoul = soulItem;
  if (!skillSoul) return;
  auto& bag = *control->bagControl;
  const Handle<Grid> grids[] = {bag.skillbagNormalGrid, bag.skillbagAwakeGrid, bag.skillbagAwake2Grid};
  Show(control->bagControl, true);
  for (size_t type = 0; type < 3; type++) {
    // The handles are dropped together with the cells they refer to, since onPress goes through
    // these lists and calls every cell in them.
    skillBagItems[type].clear();
    TransformExtension::DestroyAllChild(grids[type]->object);
  }
  for (auto& [leaf, info] : Store()->SkillInfos()) {
    auto row = DataManager::Instance()->GetSkillLeafById(leaf, Store()->RoleJobId(), -1);
    // Left out are leaves of other links, the one already in this place, those above the role's
    // level and those of a type without a grid. The check for a negative type has to stay ahead of
    // the cast below, which would turn -1 into a huge index.
    if (!row || row->skill_equip() != skillSoul->skillLinkID || leaf == skillSoul->leafid ||
        Store()->RoleBaseInfo->level() < row->unlock_level() || row->skill_type() < 0 || row->skill_type() > 2)
      continue;
    const auto type = static_cast<size_t>(row->skill_type());
    auto cell = AddChild(grids[type]->object, bag.skillBagItem);
    cell->object->name = std::to_string(row->leaf_id());
    cell->RefashPanel(leaf);
    skillBagItems[type].push_back(cell);
  }
  Show(bag.skillBagItem, false);
  for (auto& grid : grids) grid->Reposition();
  // Has to wait until all the lists are filled, because it presses the first cell, and that press
  // visits every cell.
  ShowBag(0);
}

void SkillLinkScreen::ShowBag(size_t type) {
  auto& bag = *control->bagControl;
  ShowOnly<Grid>({bag.skillbagNormalGrid, bag.skillbagAwakeGrid, bag.skillbagAwake2Grid}, static_cast<int32>(type));
  // An empty list has no leaf to describe. Otherwise the first cell is pressed as if by the
  // player, which fills the details and moves the highlight.
  if (skillBagItems[type].empty())
    Show(bag.LeafDetail, false);
  else
    skillBagItems[type].front()->onPress(nullptr, true);
}

// ---- Pictures of jobs. Jobs from 1009 on keep those of the layout, apart from the style's name

namespace {

struct JobPictures {
  const char *portrait, *name, *weapon;
};
// The first index is the family, 0 for jobs below 1006 and 1 for 1006 to 1008, and the second is
// the style. Job 1007 with style 1 uses kPictures[1][1], the row whose name picture is
// "pic_JiNeng_Gunner".
constexpr JobPictures kPictures[2][3] = {
    {{"btn_JiNeng_TouXiang_Void_H", "Txt_VOID", "pic_JiNeng_WuQi_Void"},
     {"btn_JiNeng_TouXiang_Assassin_H", "Txt_Assassin", "pic_JiNeng_WuQi_Assassin"},
     {"btn_JiNeng_TouXiang_Saber_H", "Txt_SABER", "pic_JiNeng_WuQi_Saber"}},
    {{"btn_JiNeng_TouXiang_Ranger_H", "pic_JiNeng_Ranger", "pic_JiNeng_WuQi_Ranger"},
     {"btn_JiNeng_TouXiang_Alchemist_H", "pic_JiNeng_Gunner", "pic_JiNeng_WuQi_Alchemis"},
     {"btn_JiNeng_TouXiang_Gunner_H", "pic_JiNeng_Saint", "pic_JiNeng_WuQi_Alchemis"}}};

bool IsSecondFamily(int32 onlyJobId) { return onlyJobId >= 1006; }
const JobPictures* PicturesOf(int32 onlyJobId, int32 style) {
  if (onlyJobId > 1008 || style < 0 || style > 2) return nullptr;
  return &kPictures[IsSecondFamily(onlyJobId)][style];
}

void SetPicture(Sprite& sprite, const std::string& name, bool isReduced = true) {
  sprite.spriteName = name;
  // Takes the picture's own size first, so that repeated calls do not shrink the sprite further
  // and further.
  sprite.MakePixelPerfect();
  // Multiplies before dividing, as 6 / 10 alone would be 0 in whole numbers. A sprite of 125 by 50
  // becomes 75 by 30.
  if (isReduced) sprite.SetSize(sprite.Width() * 6 / 10, sprite.Height() * 6 / 10);
}

}  // namespace

void SkillLinkScreen::SetJobRoleSprite(Handle<Sprite> picRole, int32 onlyJobId, int32 style) {
  if (auto* pictures = PicturesOf(onlyJobId, style)) SetPicture(*picRole, pictures->portrait);
}
void SkillLinkScreen::SetJobNameSprite(Handle<Sprite> picRoleName, int32 onlyJobId, int32 style) {
  // Names of the first family keep their full size, and those of the second are reduced to six
  // tenths. Without an entry in the table only the sprite's name changes, and every style but 0
  // gets the same one.
  if (auto* pictures = PicturesOf(onlyJobId, style))
    SetPicture(*picRoleName, pictures->name, IsSecondFamily(onlyJobId));
  else
    picRoleName->spriteName = style == 0 ? "Txt_Gale" : "Txt_Needle";
}
void SkillLinkScreen::SetJobWeaponSprite(Handle<Sprite> sprite, int32 style, bool isLeft) {
  const int32 job = Store()->OnlyJobId();
  auto* pictures = PicturesOf(job, style);
  if (!pictures) return;
  // The right-hand picture has the same name with a 2 at the end, such as "pic_JiNeng_WuQi_Void2".
  const std::string name = pictures->weapon + std::string(isLeft ? "" : "2");
  const std::string atlas = IsSecondFamily(job) ? "RoleWeapon2" : "RoleWeapon";
  // With the right atlas in place the picture can change at once. Otherwise the name has to wait
  // for the atlas, since a sprite is looked up by name in the atlas it has.
  if (sprite->atlas && sprite->atlas->object->name == atlas) return SetPicture(*sprite, name);
  auto loaded = [sprite, name](Handle<Atlas> atlas) {
    // By the time the atlas arrives the screen may have closed and taken the sprite with it, or
    // the load may have brought nothing.
    if (!sprite || !atlas) return;
    // Comes before SetPicture, which takes its size from the picture in the atlas.
    sprite->atlas = atlas;
    SetPicture(*sprite, name);
  };
  ResourceManager::Instance()->LoadIcon("Prefab/Atlas/$SkillLinkScreen/" + atlas + ".prefab",
                                        Action<Handle<Atlas>>(loaded));
}

void SkillLinkScreen::UpdateSkillLinkRole() {
  const int32 style = Store()->JobSkillType();
  SetJobNameSprite(control->picRoleName, Store()->RoleJobId(), style);  // heroes may share a job, not its name
  SetJobWeaponSprite(control->softWeaponSpr, style, true);
  SetJobWeaponSprite(control->HeavyWeaponSpr, style, false);
}
SCREEN(SkillLinkScreen);
