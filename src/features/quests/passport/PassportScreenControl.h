/*
 * Holds the widgets of the season's screen and ties them to their names in the layout.
 * PassportScreen reaches them through its control and contains the behaviour; here there is only
 * the binding. Fields runs through them in the order of the groups below, passing each name with
 * its member, a size for lists, and Optional where a layout may do without.
 */
#pragma once
#include "engine/animation/Animation.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "features/quests/passport/PassportBuyPanel.h"
#include "features/quests/passport/PassportChestItem.h"
#include "features/quests/passport/PassportLevelUpTip.h"
#include "features/quests/passport/PassportRewardItem.h"
#include "features/quests/passport/PassportTaskItem.h"

class PassportScreenControl final : public UIControlBase {
 public:
  // Pages; each button has "GoSelect" and "GoUnSelect"
  Handle<SceneObject> btnReward, btnDailyQuest, btnChalQuest;
  // One of these is seen at a time. PassportScreen hides all three with its first data, and
  // SelectPage then swaps them.
  Handle<SceneObject> goRewardPanel, goDailyQuestPanel, goSeasonQuestPanel;
  Handle<SceneObject> passportMainPanel;  // all but the offers
  // Closed by hand in PassportScreen::OnClose, and only if the screen had finished loading.
  Handle<PassportBuyPanel> passportBuyPanel;

  // Levels
  Handle<Panel> panelReward;
  // Moves its rows round and reports each move through onInitializeItem, where the screen fills
  // the row for its new index.
  Handle<WrapList> wrapContent;
  // Few rows serve a long track, so a row's level changes while the player scrolls. Ask the row
  // for its level instead of deriving it from its place here.
  std::vector<Handle<PassportRewardItem>> itemList;
  Handle<PassportRewardItem> stageRewardItem;  // the next tenth level
  // Both belong to the reward page. The first also needs a reward to claim, the second an edition
  // below the highest.
  Handle<SceneObject> btnGetAllRewards, btnUnlock;

  // The role and its season
  Handle<Label> lbLevel, lbExp, lbExpQuest, lbExpPerWeek, lbTimeCounter, lbNextLevelRoleExp, lbRoleLevel, lbLevelUpTips;
  // The fill of spExp is the share of the level reached, from 0 to 1. ExpShine and ExpBar are both
  // set from it, so it has to be written before them.
  Handle<Sprite> spExp, spHeadIcon, spHeadFrame, spHeadFrameLv;
  Handle<SceneObject> ExpShine;  // at the end of the bar
  // Sampled at the time that matches the fill, then stopped; it does not run by itself.
  Handle<Animation> ExpBar;
  Handle<SceneObject> btnBuyExp, btnLevelUpTips, levelUpTipsPanel, btnCloseLevelUpTips;
  Handle<PassportLevelUpTip> levelUpTip;

  // What a reward looks like
  Handle<SceneObject> goSoureInfoPanel;
  // lbMoneterEnName is shown for Simplified Chinese only, as is lbFashionModelEnName, whose colour
  // the main names take in other languages.
  Handle<Label> lbMonsterName, lbMonsterName1, lbMoneterEnName, lbSoulCoreType, lbSoulCoreLevel;
  Handle<Sprite> spSoulCoreQuality, spSoulCoreType;
  Handle<SoulCoreSpinePanel> spinePanel;
  Handle<SceneObject> goFashionDes, goFashion, btnFashion, goFashionModelParent, goLight1003;
  Handle<Label> lbFashionName, lbFashionModelName, lbFashionModelEnName, lbFashionLevel;
  Handle<Sprite> spFashionQuality;
  Handle<Camera> camera3D;
  Handle<TextureWidget> texture3D;
  Handle<DragObject> dragObject;

  // Quests
  Handle<Grid> gridDailyQuestList, gridSeasonQuestList;
  Handle<PassportTaskItem> templateQuest;
  Handle<SceneObject> goNoQuestTip, btnClaimAllQuestReward;
  // lbSeasonRefreshTime counts down to new challenges. The end of the season is in lbTimeCounter.
  Handle<Label> lbSeasonRefreshTime, lbDailyExp;
  std::vector<Handle<Sprite>> spDailyExpProgress;  // up to each of the chests
  std::vector<Handle<PassportChestItem>> chestRewardItems;
  Handle<SceneObject> goOpenChestEffect, rewardPreviewPanel, btnCloseRewardPanel;
  Handle<ItemShowCompent> goRewardTemplate;  // with "GoMask"
  Handle<Grid> rewardPreviewGrid;
  Handle<Sprite> rewardPreviewBg;

  // Red points
  Handle<SceneObject> goRewardRP, goRewardClaimAllRP, goDailyQuestRP, goSeasonQuestRP, goQuestClaimallRP;

  // Behind it all
  Handle<TextureWidget> BG;
  // Replaces the picture of BG if it is set; otherwise BG keeps its own.
  Handle<Texture> bgTexture;
  Handle<SceneObject> BGUp, BGDown;
  // Goes to the Backdrop, which puts it into the global render settings and takes it out again on
  // closing.
  Handle<Material> skyBox;

  // The strings are the names used in the layout, odd spellings included, so renaming a member
  // must leave its string alone. A new widget needs a line here as well as its declaration, or its
  // handle stays empty.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnReward", btnReward)("btnDailyQuest", btnDailyQuest)("btnChalQuest", btnChalQuest);
    f("goRewardPanel", goRewardPanel)("goDailyQuestPanel", goDailyQuestPanel)("goSeasonQuestPanel", goSeasonQuestPanel);
    f("passportMainPanel", passportMainPanel)("passportBuyPanel", passportBuyPanel);
    // The size has to agree with the number of rows in the layout.
    f("panelReward", panelReward)("wrapContent", wrapContent)("itemList", itemList, 7);
    f("stageRewardItem", stageRewardItem)("btnGetAllRewards", btnGetAllRewards)("btnUnlock", btnUnlock);
    f("lbLevel", lbLevel)("lbExp", lbExp)("lbExpQuest", lbExpQuest, Optional)("lbExpPerWeek", lbExpPerWeek);
    f("lbTimeCounter", lbTimeCounter)("lbNextLevelRoleExp", lbNextLevelRoleExp)("lbRoleLevel", lbRoleLevel);
    f("lbLevelUpTips", lbLevelUpTips)("spExp", spExp)("spHeadIcon", spHeadIcon)("spHeadFrame", spHeadFrame);
    // UpdatePassportInfo tests ExpShine and ExpBar before it uses them, as a layout may lack them.
    f("spHeadFrameLv", spHeadFrameLv)("ExpShine", ExpShine, Optional)("ExpBar", ExpBar, Optional);
    f("btnBuyExp", btnBuyExp)("btnLevelUpTips", btnLevelUpTips)("levelUpTipsPanel", levelUpTipsPanel);
    f("btnCloseLevelUpTips", btnCloseLevelUpTips)("levelUpTip", levelUpTip);
    f("goSoureInfoPanel", goSoureInfoPanel)("lbMonsterName", lbMonsterName)("lbMonsterName1", lbMonsterName1);
    f("lbMoneterEnName", lbMoneterEnName)("lbSoulCoreType", lbSoulCoreType)("lbSoulCoreLevel", lbSoulCoreLevel);
    f("spSoulCoreQuality", spSoulCoreQuality)("spSoulCoreType", spSoulCoreType)("spinePanel", spinePanel);
    f("goFashionDes", goFashionDes)("goFashion", goFashion)("btnFashion", btnFashion)("goLight1003", goLight1003,
                                                                                      Optional);
    f("goFashionModelParent", goFashionModelParent)("lbFashionName", lbFashionName);
    f("lbFashionModelName", lbFashionModelName)("lbFashionModelEnName", lbFashionModelEnName);
    f("lbFashionLevel", lbFashionLevel)("spFashionQuality", spFashionQuality)("camera3D", camera3D);
    f("texture3D", texture3D)("dragObject", dragObject);
    f("gridDailyQuestList", gridDailyQuestList)("gridSeasonQuestList", gridSeasonQuestList);
    f("templateQuest", templateQuest)("goNoQuestTip", goNoQuestTip)("btnClaimAllQuestReward", btnClaimAllQuestReward);
    // Bars and chests are both bound as three, one stretch of progress for each chest. Change the
    // two sizes together.
    f("lbSeasonRefreshTime", lbSeasonRefreshTime)("lbDailyExp", lbDailyExp)("spDailyExpProgress", spDailyExpProgress,
                                                                            3);
    f("chestRewardItems", chestRewardItems, 3)("goOpenChestEffect", goOpenChestEffect, Optional);
    f("rewardPreviewPanel", rewardPreviewPanel)("btnCloseRewardPanel", btnCloseRewardPanel);
    f("goRewardTemplate", goRewardTemplate)("rewardPreviewGrid", rewardPreviewGrid)("rewardPreviewBg", rewardPreviewBg);
    f("goRewardRP", goRewardRP)("goRewardClaimAllRP", goRewardClaimAllRP)("goDailyQuestRP", goDailyQuestRP);
    f("goSeasonQuestRP", goSeasonQuestRP)("goQuestClaimallRP", goQuestClaimallRP);
    // OnLoadSuccess sets up BG only if it is there, and bgTexture only within that.
    f("BG", BG, Optional)("bgTexture", bgTexture, Optional)("BGUp", BGUp, Optional)("BGDown", BGDown, Optional);
    f("skyBox", skyBox, Optional);
  }
};
